import type { SirenEntity } from './sirenUtils';
import { type Dependencies, type Market, marketHeaders, sendZelIdRequest } from './zelIdRequests';

/** Milliseconds: somebody looks at an empty picture meanwhile. */
const TIMEOUT = 3000;

/** Another captcha, from the address that the security check names. */
export async function loadCaptchaData({
  endpoint,
  request,
  logger,
  ...market
}: Market & Dependencies & { endpoint: string }): Promise<SirenEntity | null> {
  const options = { method: 'POST', headers: marketHeaders(market), timeouts: [TIMEOUT] };
  return (await sendZelIdRequest({ request, logger }, endpoint, options)).body as SirenEntity | null;
}
