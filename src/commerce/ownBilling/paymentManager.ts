import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { ottHeaders } from '../../foundation/requests/HeadersUtil';
import { getPersonaIdFromUserCredentials } from '../../identity/profile/PersonaUtil';
import { createOVPPaymentManagerService } from '../../ovp/OvpService';
import type { PaymentsCallConfig } from '../../ovp/PaymentsManagerService';

/** The payments client for the persona who is signed in. */
export const getPaymentManagerService = async () =>
  createOVPPaymentManagerService(await getPersonaIdFromUserCredentials());

/** What a call of that client needs: `category` and `key` name the endpoint in the configuration. */
export function getPaymentConfiguration(
  category: string,
  key: string,
  timeouts: PaymentsCallConfig['timeouts'] = [5000],
): PaymentsCallConfig {
  const endpoint = getConfigValue(ConfigConstants.PAYMENT_MANAGEMENT_ENDPOINTS)?.[category];
  if (!endpoint) throw new Error(`The configuration has no payment endpoints for ${category}`);
  const paymentsManager = { hostname: endpoint.hostname, path: endpoint[key] ?? '' };
  return { ...ottHeaders({ withPrefix: false }), timeouts, endpoints: { paymentsManager } };
}
