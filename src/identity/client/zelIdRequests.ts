import {
  type Answer,
  type HeaderMap,
  type LoggingService,
  logDefaultServerError,
  ottHeaderConstants,
  ottTokenValueConstants,
  type RequestFunction,
  type RequestOptions,
} from '../../ott';
import { checkResponseForError } from './zelIdErrors';

export type Text = string | null | undefined;
/** For whom the app is built, and what it runs on. */
export type Market = { territory?: Text; provider?: Text; proposition?: Text; device?: Text; platform?: Text };
export type Dependencies = { request: RequestFunction; logger?: Partial<LoggingService> };
export type CallConfig = {
  isOauth?: boolean;
  /** In place of anything in the request. */
  options?: RequestOptions;
};

export const BRIDGE_TYPE = 'application/vnd.bridge.v1+json';

export const marketHeaders = ({ territory, provider, proposition, device, platform }: Market): HeaderMap => ({
  [ottHeaderConstants.TERRITORY]: territory,
  [ottHeaderConstants.PROVIDER]: provider,
  [ottHeaderConstants.PROPOSITION]: proposition,
  [ottHeaderConstants.DEVICE]: device,
  [ottHeaderConstants.PLATFORM]: platform,
});

/** None when the session travels in the service's cookie alone. */
export const tokenHeader = (name: string, token: string, isOauth: boolean): HeaderMap =>
  token === ottTokenValueConstants.HTTP_ONLY_SESSION ? {} : { [name]: `${isOauth ? 'OAuth2' : 'Session'} ${token}` };

/** Gives the answer, or throws the error that it stands for. */
export async function sendZelIdRequest(
  { request, logger }: Dependencies,
  url: string,
  options: RequestOptions,
): Promise<Answer> {
  const answer = await request(url, { withCredentials: true, statusCodeCheck: false, ...options });
  return checkResponseForError(logDefaultServerError(answer, 'ZelId', logger));
}
