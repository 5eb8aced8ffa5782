import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { ottHeaders } from '../foundation/requests/HeadersUtil';
import { postRequest } from '../foundation/requests/RequestWrapperService';
import { getPersonaIdFromUserCredentials } from '../identity/PersonaUtil';
import { createOVPTokenService } from './OvpService';
import { PlaybackService } from './PlaybackService';
import { reply } from '../bridge/reply';

/** Of the connection, and of the whole request. */
const TIMEOUTS = [9000, 10_000];

/** Made once, for all trailers. */
let playback: ReturnType<typeof PlaybackService> | undefined;

function createPlayback(personaId: string | null) {
  const playout = getConfigValue(ConfigConstants.RZQ);
  if (!playout) throw new Error('The configuration has no playout service');
  const { platform: devicePlatform, device: deviceType, ...market } = ottHeaders({ withPrefix: false });
  return PlaybackService.createInstance(
    {
      endpoints: { playback: { getShortformAsset: `${playout.host}/${playout.paths?.trailers}` } },
      ...market,
      devicePlatform,
      deviceType,
      capabilities: playout.trailerCapabilities,
      timeouts: TIMEOUTS,
    },
    { request: postRequest(), ovpTokenService: createOVPTokenService(personaId) },
  );
}

/** Trailers and other short videos, which the host's player shows. */
export const trailerRequests = {
  getShortformVideoPlayoutDetails: (requestId: string, shortformAssetId: string) =>
    reply(requestId, async () => {
      const personaId = await getPersonaIdFromUserCredentials();
      playback ??= createPlayback(personaId);
      return playback.getShortFormAsset({ contentId: shortformAssetId });
    }),
};
