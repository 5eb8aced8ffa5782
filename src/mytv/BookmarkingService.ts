import { requestNodeFromContentId } from '../catalogue/client/HexoService';
import type { CmsNode } from '../catalogue/nodes';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getLanguageSync } from '../foundation/documents/LanguageService';
import { ottHeaders } from '../foundation/requests/HeadersUtil';
import { isIOS } from '../host/platform';
import { rememberUser } from '../identity/currentUser';
import { isErrorDueToInvalidOAuthToken } from '../identity/failures';
import { getPersonaIdFromUserCredentials } from '../identity/profile/PersonaUtil';
import { type CacheStore, inMemoryCache } from '../ott';
import { createOVPTokenService } from '../ovp/OvpService';
import {
  type BookmarkRecord,
  type BookmarkService,
  filterRequests,
  OttBookmarkService,
} from './client/OttBookmarkService';
import { requestForCurrentUser } from './requestForCurrentUser';

let shared: { isSameUser: () => boolean; personaId: string | null; cache: CacheStore } | undefined;

/**
 * One cache for each signed-in user and persona, whoever asks. Without a persona the last one's stays: a locked device can't
 * tell it, and the positions that are known hold until the service can be asked.
 */
function cacheFor(personaId: string | null): CacheStore {
  if (!shared?.isSameUser() || (personaId && personaId !== shared.personaId)) {
    shared = { isSameUser: rememberUser(), personaId, cache: inMemoryCache() };
  }
  return shared.cache;
}

/** For the sign-out. */
export const clearInMemoryCache = async (): Promise<void> => {
  shared = undefined;
};

/** Whether a failure is to reach the caller, who then has the user signed out. */
export const shouldReject = (error: unknown): boolean => isIOS() && isErrorDueToInvalidOAuthToken(error);

/** Bookmarks with the catalogue's nodes of their contents, as far as these can be had. */
export const getOttCmsData = (bookmarks: readonly BookmarkRecord[]): Promise<(CmsNode & BookmarkRecord)[]> =>
  filterRequests(
    bookmarks.map(async (bookmark) => ({ ...(await requestNodeFromContentId(bookmark.contentId)), ...bookmark })),
  );

/** A client with the persona, language and configuration in force. */
export async function createNewBookmarkService(): Promise<BookmarkService> {
  const isSameUser = rememberUser();
  const request = requestForCurrentUser();
  const personaId = await getPersonaIdFromUserCredentials();
  return OttBookmarkService.createInstance(
    {
      ...ottHeaders({ withPrefix: false }),
      language: getLanguageSync(),
      endpoint: getConfigValue(ConfigConstants.BOOKMARK_URL),
    },
    {
      request,
      ovpTokenService: createOVPTokenService(personaId),
      // What is noted for whoever has left meanwhile is not the next user's.
      cache: isSameUser() ? cacheFor(personaId) : inMemoryCache(),
      bookmarkModifier: getOttCmsData,
    },
  );
}
