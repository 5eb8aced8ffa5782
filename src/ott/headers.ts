import type { HeaderMap } from './request';

export const ottHeaderConstants = {
  AB_PROFILE_ID: 'X-ZelOTT-ABProfileId',
  PROVIDER: 'X-ZelOTT-Provider',
  PROPOSITION: 'X-ZelOTT-Proposition',
  TERRITORY: 'X-ZelOTT-Territory',
  PLATFORM: 'X-ZelOTT-Platform',
  DEVICE: 'X-ZelOTT-Device',
  LANGUAGE: 'X-ZelOTT-Language',
  AGENT: 'X-ZelOTT-Agent',
  COUNTRY: 'X-ZelOTT-Country',
  PARENTAL_PIN_OVERRIDE: 'X-ZelOTT-PinOverride',
  USER_TOKEN: 'X-ZelOTT-UserToken',
  SIGNATURE: 'X-Zel-Signature',
  TOKEN_TYPE: 'X-ZelOTT-TokenType',
  ID_TOKEN: 'X-ZelId-Token',
  TOKEN: 'X-Token',
  COPPA: 'X-ZelOTT-COPPA',
  PAS: 'X-ZelOTT-PAS',
  PAS_ALTERNATE: 'X-ZelOTT-PAS-Alternate',
  PARTNER_ID: 'X-ZelOTT-PartnerId',
  IDENTIFIERS: 'X-ZelOTT-Identifiers',
  PARTNER_ACCOUNT_ID: 'X-ZelOTT-PartnerAccountId',
  PRE_PLAYOUT: 'X-ZelOTT-PrePlayout',
  HOME_TERRITORY: 'X-ZelOTT-HomeTerritory',
  ACTIVE_TERRITORY: 'X-ZelOTT-ActiveTerritory',
} as const;

export const ottTokenValueConstants = {
  /** In place of a token: the sign-in travels in a cookie that scripts can't read. */
  HTTP_ONLY_SESSION: 'http_only_session',
} as const;

/** Which value goes into which header, in the order of sending. */
const HEADER_OF_VALUE = [
  ['provider', ottHeaderConstants.PROVIDER],
  ['territory', ottHeaderConstants.TERRITORY],
  ['language', ottHeaderConstants.LANGUAGE],
  ['agent', ottHeaderConstants.AGENT],
  ['proposition', ottHeaderConstants.PROPOSITION],
  ['abProfileID', ottHeaderConstants.AB_PROFILE_ID],
  ['platform', ottHeaderConstants.PLATFORM],
  ['device', ottHeaderConstants.DEVICE],
  ['country', ottHeaderConstants.COUNTRY],
  ['parentalPinOverride', ottHeaderConstants.PARENTAL_PIN_OVERRIDE],
  ['userToken', ottHeaderConstants.USER_TOKEN],
  ['contentType', 'Content-Type'],
  ['tokenType', ottHeaderConstants.TOKEN_TYPE],
  ['zelIdToken', ottHeaderConstants.ID_TOKEN],
  ['acceptContentType', 'Accept'],
  ['pas', ottHeaderConstants.PAS],
  ['pasAlternate', ottHeaderConstants.PAS_ALTERNATE],
  ['partnerId', ottHeaderConstants.PARTNER_ID],
  ['identifiers', ottHeaderConstants.IDENTIFIERS],
  ['partnerAccountId', ottHeaderConstants.PARTNER_ACCOUNT_ID],
  ['coppa', ottHeaderConstants.COPPA],
  ['isPrefetch', ottHeaderConstants.PRE_PLAYOUT],
  ['homeTerritory', ottHeaderConstants.HOME_TERRITORY],
  ['activeTerritory', ottHeaderConstants.ACTIVE_TERRITORY],
] as const;

export type OttHeaderValues = { [value in (typeof HEADER_OF_VALUE)[number][0]]?: HeaderMap[string] } & {
  customHeaders?: HeaderMap;
  /** Make the agent from proposition, device and platform when none is given. */
  addOttAgentHeader?: boolean;
};

let scenario: string | undefined;

export function buildOttHeaders(values: OttHeaderValues): HeaderMap {
  const headers: HeaderMap = { ...values.customHeaders };
  if (scenario) headers['X-Scenario'] = scenario;
  const toSend = { ...values, agent: agentOf(values), isPrefetch: values.isPrefetch === true };
  for (const [value, header] of HEADER_OF_VALUE) {
    // "No" is an answer to COPPA: whoever names it wants it sent.
    if (toSend[value] || (value === 'coppa' && toSend.coppa !== undefined)) headers[header] = toSend[value];
  }
  return headers;
}

function agentOf({ agent, addOttAgentHeader, proposition, device, platform }: OttHeaderValues) {
  if (agent || !addOttAgentHeader || !proposition || !device || !platform) return agent;
  return getZelOTTAgentHeader(String(proposition), String(device), String(platform));
}

export function getZelOTTAgentHeader(proposition: string, device: string, platform: string): string {
  return `${proposition}.${device}.${platform}`.toLowerCase();
}

/** Asks the back ends for a scenario of theirs, with every request from now on. */
export function setScenarioHeaders(scenarios: readonly string[] | string = []): void {
  if (Array.isArray(scenarios)) scenario = scenarios.join(', ');
  else if (typeof scenarios === 'string') scenario = scenarios;
}

export function resetScenarioHeaders(): void {
  scenario = undefined;
}

/** The name as the record spells it. */
export function getCaseInsensitiveKey(record: object | null | undefined, name: string): string | undefined {
  const wanted = name.toLowerCase();
  return Object.keys(record ?? {}).find((key) => key.toLowerCase() === wanted);
}

export function findHeaderIgnoreCase<Value>(
  headers: Record<string, Value> | null | undefined,
  name: string,
): Value | undefined {
  const key = getCaseInsensitiveKey(headers, name);
  return key === undefined ? undefined : headers?.[key];
}

/** A step behind a request: keeps the user token that the back end has renewed, then passes the response on. */
export function updateUserTokenFromResponse(
  ovpTokenService: { storeToken(userToken: string): Promise<unknown> },
  userToken: string | null | undefined,
) {
  return async <Response extends { headers?: Record<string, string> }>(response: Response): Promise<Response> => {
    const renewed = findHeaderIgnoreCase(response.headers, ottHeaderConstants.USER_TOKEN);
    if (renewed && renewed !== userToken) await ovpTokenService.storeToken(renewed);
    return response;
  };
}

/** @public How the older clients' headers begin; what follows is the value's own name. */
export const OTT_HEADER_PREFIX = 'x-zelott-';

/** Keeps null and empty texts, and leaves out what is undefined. */
export function prefixHeaders(headers: HeaderMap = {}, prefix = OTT_HEADER_PREFIX): HeaderMap {
  const given = Object.entries(headers).filter(([, value]) => value !== undefined);
  return Object.fromEntries(given.map(([name, value]) => [prefix + name, value]));
}
