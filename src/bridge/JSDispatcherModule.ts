import { catalogueRequests } from './catalogueRequests';
import { kidsRequests } from './kidsRequests';
import { liveRequests } from './liveRequests';
import { menuRequests } from './menuRequests';
import { myTvRequests } from './myTvRequests';
import { userRequests } from './userRequests';
import { getPersonaIdFromUserCredentials } from '../identity/profile/PersonaUtil';
import { getShortformPlayout } from '../ovp/trailers';
import { reply } from './reply';

/** The host's requests by identifier. Each group of methods answers them in a file of its own. */
export const JSDispatcherModule = {
  ...catalogueRequests,
  ...liveRequests,
  ...kidsRequests,
  ...menuRequests,
  ...myTvRequests,
  ...userRequests,
  getShortformVideoPlayoutDetails: (requestId: string, contentId: string) =>
    reply(requestId, async () => getShortformPlayout(await getPersonaIdFromUserCredentials(), contentId)),
};
