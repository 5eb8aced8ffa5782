import * as KidsService from '../catalogue/KidsService';
import { getContentNodeVql } from '../catalogue/client/VQLUtil';
import type { KidsRequests } from '../host/appContract';
import { given } from './catalogueRequests';
import type { Answers } from './reply';

export const kidsRequests: Answers<KidsRequests> = {
  /** The host names an endpoint too, but the kids page is the menu's. */
  getKidsRails: () => KidsService.getKidsRails(),

  getContentForKidsDetails: (endpoint, type, isSignedIn) =>
    KidsService.getKidsContent(given(endpoint) + getContentNodeVql(type), isSignedIn),
};
