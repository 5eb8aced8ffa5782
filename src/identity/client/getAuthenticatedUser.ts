// Part of the identity service's client for others to use: the app itself knows its user by the stored token.
import { Cookies } from '../../ott';

export const cookieConstants = {
  EXTENDED_SECURE_SSO: 'zelCEsidexsso01',
  ID_SESSION: 'idsession',
  ID_SESSION_STATE: 'idsessionstate',
  INSECURE_MESSO: 'zelCEsidismesso01',
  LANG: 'talvoUsrLang',
  OAUTH: 'zelOauth',
  OVP: 'OVP',
  SECURE_MESSO: 'zelCEsidmesso01',
  SECURE_ZEL_SSO: 'zelCEsidsso01',
  ZEL_SSO: 'zelSSO',
} as const;

/** Whether the service's cookies know a user: true, or the value of the cookie that does. */
export function getAuthenticatedUser(
  storageProvider: { get(name: string): string | null | undefined } = Cookies,
): true | string | null | undefined {
  const { ID_SESSION_STATE, ZEL_SSO, SECURE_ZEL_SSO, INSECURE_MESSO, SECURE_MESSO } = cookieConstants;
  if (storageProvider.get(ID_SESSION_STATE)) return true;
  let value: string | null | undefined;
  for (const name of [ZEL_SSO, SECURE_ZEL_SSO, INSECURE_MESSO, SECURE_MESSO]) {
    value = storageProvider.get(name);
    if (value) break;
  }
  return value;
}
