/*
 * Posts to the given captcha address with the market's headers and a time limit of its own, and
 * gives the answer's body; a failed request is left to the caller.
 */
import { PATIENCE } from '../../foundation/patience';
import type { SirenEntity } from './sirenUtils';
import { type Dependencies, type Market, marketHeaders, sendZelIdRequest } from './zelIdRequests';

/** Another captcha, from the address that the security check names. */
export async function loadCaptchaData({
  endpoint,
  request,
  logger,
  ...market
}: Market & Dependencies & { endpoint: string }): Promise<SirenEntity | null> {
  const options = { method: 'POST', headers: marketHeaders(market), timeouts: [PATIENCE.captcha] };
  return (await sendZelIdRequest({ request, logger }, endpoint, options)).body as SirenEntity | null;
}
