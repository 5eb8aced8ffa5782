// Offered beside the bookmark service's client: the app itself doesn't use it.
import { extractBody, makeRequestParams, type Tokenizer, withUserToken } from '../../ovp/client';
import {
  ArgumentError,
  defaultStatusCodeCheck,
  type RequestFunction,
  type RequestOptions,
  singletonFromFactory,
} from '../../ott';
import { type BookmarkRecord, filterRequests } from './OttBookmarkService';

type Options = Readonly<
  Record<'territory' | 'deviceType' | 'devicePlatform' | 'proposition' | 'provider', string | null>
> & { endpoints: { plon: { hostname: string } }; timeouts?: RequestOptions['timeouts'] };
type Dependencies = { request: RequestFunction; ovpTokenService: Tokenizer };

const APPLICATION_TOKENS = 'application/vnd.tokens.v1+json';

export const enrichBookmarksRequest = (
  endpoint: string,
  ottHeaders: Parameters<typeof makeRequestParams>[2],
  userToken: string,
  timeouts: Options['timeouts'],
  payload: object,
) =>
  [
    `${endpoint}/consolidate/v1`,
    makeRequestParams('POST', APPLICATION_TOKENS, { ...ottHeaders, userToken }, timeouts, payload, 'older'),
  ] as const;

/** @public Has the platform consolidate a user's bookmarks, and gives what it makes of them. */
export const EnrichmentBookmarkService = singletonFromFactory((options: Options, dependencies: Dependencies) => {
  const { endpoints, territory, deviceType: device, devicePlatform: platform, proposition, provider } = options;
  const ottHeaders = { territory, device, platform, proposition, provider, feature: 'XVB_BookmarkEnrichment' };
  const send = withUserToken(dependencies.ovpTokenService, (userToken, payload: object) => {
    const [url, request] = enrichBookmarksRequest(
      endpoints.plon.hostname,
      ottHeaders,
      userToken,
      options.timeouts,
      payload,
    );
    return dependencies.request(url, { ...request, statusCodeCheck: false });
  });
  return {
    enrichBookmarks(payload: object | null | undefined): Promise<unknown> {
      if (!payload) throw new ArgumentError(`Expected parameter payload to be defined instead got ${String(payload)}`);
      return send(payload).then((answer) => extractBody(defaultStatusCodeCheck(answer)));
    },
  };
});

type CmsService = {
  getNode(nodeRequest: { url: string; id: string }, configuration: object): Promise<object | null | undefined>;
};

/** @public The bookmark with the fields of its title, which win. */
export const augmentBookmarkWithAsset = <Asset extends object>(asset: Asset, bookmark: BookmarkRecord) => ({
  ...bookmark,
  ...asset,
});

/** @public Makes a `bookmarkModifier` that reads each bookmark's title, and leaves out those that can't be had. */
export const ottCmsDataService =
  (ottCmsService: CmsService, cmsContentIdEndpoint: string, timeouts?: RequestOptions['timeouts']) =>
  (bookmarks: readonly BookmarkRecord[], headers: object) =>
    filterRequests(
      bookmarks.map(async (bookmark) => {
        const nodeRequest = { url: cmsContentIdEndpoint, id: bookmark.contentId };
        const asset = await ottCmsService.getNode(nodeRequest, { ...headers, timeouts });
        return asset && augmentBookmarkWithAsset(asset, bookmark);
      }),
    );
