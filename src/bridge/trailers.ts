import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { PATIENCE } from '../foundation/patience';
import { ottHeaders } from '../foundation/requests/HeadersUtil';
import { postRequest } from '../foundation/requests/RequestWrapperService';
import { getPersonaIdFromUserCredentials } from '../identity/profile/PersonaUtil';
import { refuseText } from '../ovp/client';
import { createOVPTokenService } from '../ovp/OvpService';
import { PlaybackService } from '../ovp/PlaybackService';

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
      capabilities: playout.trailerCapabilities ?? [],
      timeouts: [9000, PATIENCE.trailer],
    },
    { request: postRequest(), ovpTokenService: createOVPTokenService(personaId) },
  );
}

/** How the host's player gets a trailer or another short video. */
export async function getShortformVideoPlayoutDetails(contentId: string) {
  const personaId = await getPersonaIdFromUserCredentials();
  playback ??= createPlayback(personaId);
  const answer = await playback.getShortFormAsset({ contentId });
  refuseText(answer);
  return answer;
}
