import { ottHeaders } from '../../foundation/requests/HeadersUtil';
import { requestWrapper } from '../../foundation/requests/RequestWrapperService';
import type { Captcha } from '../../host/contract';
import { loadCaptchaData } from '../client/loadCaptchaData';
import { extractCaptchaUrl, extractFieldWithName, getActions, type SirenEntity } from '../client/sirenUtils';
import { zelIdResponseConstants } from '../client/zelIdConstants';
import type { Form } from '../client/ZelIdService';
import {
  CAPTCHA_TYPE_AUDIO,
  CAPTCHA_TYPE_IMAGE,
  failWith,
  type SignInResponseStatus,
  UI_NOTIFIABLE_ERRORS,
} from './SignInServiceConstants';

export type UserCredentials = Readonly<{ userIdentifier: string; password: string }>;

export type SignInResult = {
  status: SignInResponseStatus;
  /** With `CAPTCHA_REQUEST`. */
  payload?: CaptchaPayload;
};

/** A captcha with what can be done about it. */
export type CaptchaPayload = Captcha & {
  /** Gives another captcha for the same request. */
  refreshCaptcha: () => Promise<CaptchaPayload>;
  /** Goes on with the sign-in by the text that the user has read. Missing while an account is being created. */
  captchaRequest?: (captcha: string) => Promise<SignInResult>;
};

/** The attempt that goes on with the answer to a security check. */
export type SignIn = (credentials: UserCredentials, endpoint: string, body: Form) => Promise<SignInResult>;

const { classNames, fieldNames } = zelIdResponseConstants;

/** Another captcha from the same address. */
export async function loadCaptchaInstance(endpoint: string) {
  const market = ottHeaders({ withPrefix: false });
  const data = await loadCaptchaData({ endpoint, request: requestWrapper, ...market });
  const linkOf = (relation: string) => data?.links?.find(({ rel }) => rel?.[0] === relation)?.href;
  const captchaImageUrl = linkOf(CAPTCHA_TYPE_IMAGE);
  const captchaAudioUrl = linkOf(CAPTCHA_TYPE_AUDIO);
  const captchaId = data?.properties?.captchaId;
  if (!captchaImageUrl || !captchaAudioUrl || !captchaId) throw new Error('The answer is not a captcha');
  return { captchaImageUrl, captchaAudioUrl, captchaId };
}

/** Another captcha for a host that keeps the values of the last one itself. */
export const refreshCaptcha = async (
  userName: string,
  password: string,
  captchaCheckEndPoint: string,
  captchaSessionId: string | number,
  captchaInstanceUrl: string,
) => ({
  userName,
  password,
  captchaCheckEndPoint,
  captchaSessionId,
  captchaInstanceUrl,
  ...(await loadCaptchaInstance(captchaInstanceUrl)),
});

/** Where the answer to a security check goes, and for which session. */
function answerTargetOf(entity: SirenEntity) {
  const [action] = getActions(entity);
  const captchaSessionId = extractFieldWithName(action, fieldNames.CAPTCHA_SESSION_ID)?.value;
  if (!action?.href || !captchaSessionId) throw new Error('The check takes no answer');
  return { captchaCheckEndPoint: action.href, captchaSessionId: captchaSessionId as string | number };
}

/**
 * What a captcha screen shows and answers, from a security check or from the form of an account that is being created;
 * nothing for other forms. `signIn` gets the answer.
 */
export async function loadCaptchaPayload(
  userCredentials: UserCredentials | null | undefined,
  entity: SirenEntity,
  signIn: SignIn,
): Promise<CaptchaPayload | undefined> {
  const kind = entity.class?.[0];
  if (kind !== classNames.SECURITY_CHECK && kind !== 'signup') return undefined;
  const build = async (): Promise<CaptchaPayload> => {
    const instance = await loadCaptchaInstance(extractCaptchaUrl(entity)!);
    const payload = { ...instance, refreshCaptcha: build };
    if (kind === 'signup') return payload;
    const target = answerTargetOf(entity);
    return {
      ...payload,
      ...target,
      userCredentials: userCredentials!,
      captchaRequest: (captcha) =>
        signIn(userCredentials!, target.captchaCheckEndPoint, {
          captchaSessionId: target.captchaSessionId,
          captchaId: instance.captchaId,
          captcha,
        }),
    };
  };
  return build().catch(() => failWith(UI_NOTIFIABLE_ERRORS.MALFORMED_CAPTCHA_RESPONSE));
}
