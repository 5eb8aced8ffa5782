import type { AppModule, DispatcherRequests, LinkRequests } from '../host/appContract';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { getStore } from '../state/store';
import { catalogueRequests } from './catalogueRequests';
import { kidsRequests } from './kidsRequests';
import { liveRequests } from './liveRequests';
import { linkRequests, menuMethods } from './menuRequests';
import { myTvRequests } from './myTvRequests';
import { answering } from './reply';
import { userRequests } from './userRequests';

/** The host's requests by identifier. Each group of them is answered in a file of its own. */
export const JSDispatcherModule: AppModule<'JSDispatcherModule'> = {
  ...answering<Omit<DispatcherRequests, keyof LinkRequests>>(
    {
      ...catalogueRequests,
      ...liveRequests,
      ...kidsRequests,
      ...myTvRequests,
      ...userRequests,
    },
    ['addToWatchlist', 'removeFromWatchlist'],
  ),
  ...linkRequests,
  ...menuMethods,
  fetchParentalControlWithoutRequestId: () => getStore().dispatch(fetchParentalControlSettings()),
};
