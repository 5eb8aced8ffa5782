import { catalogueRequests } from './catalogueRequests';
import { kidsRequests } from './kidsRequests';
import { liveRequests } from './liveRequests';
import { menuRequests } from './menuRequests';
import { trailerRequests } from '../ovp/trailers';

/** The host's requests by identifier. Each group of methods answers them in a file of its own. */
export const JSDispatcherModule = {
  ...catalogueRequests,
  ...liveRequests,
  ...kidsRequests,
  ...menuRequests,
  ...trailerRequests,
};
