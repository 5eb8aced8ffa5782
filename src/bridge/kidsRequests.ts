import * as KidsService from '../catalogue/KidsService';
import { getContentNodeVql } from '../catalogue/client/VQLUtil';
import { given } from './catalogueRequests';
import { reply } from './reply';

export const kidsRequests = {
  /** The host names an endpoint too, but the kids page is the menu's. */
  getKidsRails: (requestId: string) => reply(requestId, KidsService.getKidsRails),

  getContentForKidsDetails: (requestId: string, endpoint?: string, type?: string, isSignedIn?: boolean) =>
    reply(requestId, () => KidsService.getKidsContent(given(endpoint) + getContentNodeVql(type), isSignedIn)),
};
