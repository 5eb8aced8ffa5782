import { ottHeaderConstants, type RequestFunction, singletonFromFactory } from '../../ott';
import {
  BRIDGE_TYPE,
  type CallConfig,
  type Dependencies,
  type Market,
  marketHeaders,
  sendZelIdRequest,
  type Text,
  tokenHeader,
} from './zelIdRequests';

type PublicProfileConfig = Market & {
  endpoint: Text;
  // Which scopes the profile has beside the usual one.
  verificationEnabled?: boolean;
  withFirstPartyData?: boolean;
  withOptOuts?: boolean;
};

/** Counts wrong parental PINs for each profile. */
type PinLockout = { setUserId(profileId: string): void };

type ProfileIdentifiers = {
  profile?: { id?: { obfuscatedids?: { internal_userid?: { profileid?: string } } } };
} | null;

const AGGREGATOR_TYPE = 'application/vnd.aggregator.v3+json';

export const PublicProfileService = singletonFromFactory(
  (config: PublicProfileConfig, { request, logger }: Dependencies, pinLockout?: PinLockout) => {
    const { endpoint, verificationEnabled, withFirstPartyData, withOptOuts } = config;
    const headers = { Accept: AGGREGATOR_TYPE, 'Content-Type': AGGREGATOR_TYPE, ...marketHeaders(config) };
    const scopes = [
      ...(verificationEnabled ? ['verificationdata'] : []),
      ...(withFirstPartyData ? ['appexperience', 'firstpartydata'] : []),
      ...(withOptOuts ? ['optouts'] : []),
    ].join();

    const requestAndTellLockout: RequestFunction = async (url, options) => {
      const answer = await request(url, options);
      const profileId = (answer.body as ProfileIdentifiers)?.profile?.id?.obfuscatedids?.internal_userid?.profileid;
      if (profileId) pinLockout?.setUserId(profileId);
      return answer;
    };

    return {
      getPublicProfile: (token: string, { isOauth = false, options }: CallConfig = {}) =>
        sendZelIdRequest(
          { request: requestAndTellLockout, logger },
          `${endpoint}/public/profile${scopes && `?scope=${scopes}`}`,
          { headers: { ...headers, ...tokenHeader(ottHeaderConstants.ID_TOKEN, token, isOauth) }, ...options },
        ),

      /** Has the service send its e-mail again that confirms the address. */
      async verifyUserProfile(token: string, { isOauth = false, options }: CallConfig = {}, requestBody?: object) {
        const tokenHeaders = tokenHeader(ottHeaderConstants.TOKEN, token, isOauth);
        const answer = await sendZelIdRequest({ request, logger }, `${endpoint}/management/profiles/email/resend`, {
          method: 'POST',
          headers: { ...headers, 'Content-Type': BRIDGE_TYPE, ...tokenHeaders },
          ...(requestBody && { body: JSON.stringify(requestBody) }),
          ...options,
        });
        return answer.body;
      },
    };
  },
);
