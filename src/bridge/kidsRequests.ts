import { noDataError } from '../catalogue/errors';
import * as KidsService from '../catalogue/KidsService';
import { getContentNodeVql } from '../catalogue/VQLUtil';
import { reply } from './reply';

export const kidsRequests = {
  /** The host names an endpoint too, but the kids page is the menu's. */
  getKidsRails: (requestId: string) => reply(requestId, KidsService.getKidsRails),

  getContentForKidsDetails: (requestId: string, endpoint?: string, type?: string, isSignedIn?: boolean) =>
    reply(requestId, () => {
      if (!endpoint) throw noDataError();
      return KidsService.getKidsContent(endpoint + getContentNodeVql(type), isSignedIn);
    }),
};
