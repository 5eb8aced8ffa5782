import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { ottHeaders } from '../../foundation/requests/HeadersUtil';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { getLanguageSync } from '../../foundation/documents/LanguageService';
import { getRequest } from '../../foundation/requests/RequestWrapperService';
import { ottCmsService } from './CmsClient';
import { catalogueCopies } from './catalogueCopies';
import type { CmsNode } from '../nodes';

/** The app's one door to the content-management service. */

/** Every start-up makes the client anew, with the services that it has registered. */
export const initialise = (): void =>
  void ottCmsService.createInstance({ request: getRequest(), fallbackStore: catalogueCopies });

const getNode = (nodeRequest: Parameters<ReturnType<typeof ottCmsService>['getNode']>[0]): Promise<CmsNode> =>
  ottCmsService().getNode(nodeRequest, ottHeaders({ withPrefix: false, language: getLanguageSync() }));

/** `url` is a whole address, query included. */
export const requestNode = (url: string, shouldReturnFullData = false) => getNode({ url, shouldReturnFullData });

export const requestNodeFromID = (id: string) =>
  getNode({ url: getHexoConfig().HEXO_NODE_URL, id, params: { represent: '(items(items),next)' } });

export const requestNodeFromContentId = (id: string, fetchRecommendations?: boolean) =>
  getNode({
    url: getHexoConfig().HEXO_NODE_CONTENTID_URL,
    id,
    params: { represent: fetchRecommendations && '(recs)' },
  });

/** The menu, with the sections that are switched on. A section that no switch is named after is always there. */
export function requestMenu(): Promise<CmsNode> {
  const switches = getConfigValue(ConfigConstants.FEATURE_TOGGLES);
  const filters = getConfigValue(ConfigConstants.MENU_SECTION_NAVIGATION_FILTER);
  const sections = Object.entries(switches ? (filters ?? {}) : {})
    .filter(([name]) => !Object.hasOwn(switches!, name) || switches![name] === true)
    .map(([, section]) => section)
    .join('%7C');
  const filter = sections && `?section_navigation=${sections}`;
  return getNode({ url: getHexoConfig().HEXO_MENU_URL + filter, isCopied: false });
}

/** @public For links that name a title by its UUID: with its recommendations, which `requestNodeFromUuid` leaves out. */
export const requestNodeFromUUID = (id: string) => requestNodeFromUuid(id, '(recs)');

export const requestNodeFromUuid = (id: string, expansion?: string) =>
  getNode({ url: getHexoConfig().HEXO_NODE_UUID_URL, id, params: { represent: expansion } });

/** @public For queries that the service keeps under a path of their own. */
export const getNodeFromQueryPath = (path: string, expansion?: string) =>
  getNode({ url: `${getHexoConfig().HEXO_QUERY_URL}/${path}`, params: { represent: expansion } });
