import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { logObject } from '../foundation/logObject';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { KidsRail } from '../host/records/catalogue';
import { getStore } from '../state/store';
import { getContentByUrl, getMyTVData } from './ContentService';
import { noDataError } from './client/errors';
import { requestNode } from './client/HexoService';
import { adaptKidsContentData, kidsCategoriesAdapter } from './adapters/KidsAdapter';
import { myTvData } from './myTvData';
import { type CmsNode, getItems } from './nodes';

/** Kept for the life of the process, whatever the menu becomes. */
let kidsEndpoint: string | null | undefined;

function findKidsEndpoint(): string | null | undefined {
  const { KIDS } = HexoConstants.SectionNavigationTypes;
  const item = getStore()
    .getState()
    .menu.menus?.find(
      ({ alias, sectionNavigation }) => alias === HexoConstants.MenuAliases.KIDS || sectionNavigation === KIDS,
    );
  // The menu gives the kids section one submenu, and then no endpoint of its own.
  return item?.endpoint ?? item?.submenus?.[0]?.endpoint;
}

async function getFavourites(): Promise<CmsNode[] | undefined> {
  try {
    return (await UserCredentialsStorage.isSignedIn()) ? (await myTvData.getKidsFavourites()).shows : undefined;
  } catch (error) {
    logObject(error, 'kids favourites');
    return undefined;
  }
}

/** Fails until the menu has told where the kids page is. */
export async function getKidsRails(): Promise<KidsRail[]> {
  kidsEndpoint ||= findKidsEndpoint();
  if (!kidsEndpoint) throw noDataError();
  const [page, favourites] = await Promise.all([
    requestNode(`${kidsEndpoint}?represent=(items(items))`, true),
    getFavourites(),
  ]);
  if (!page.relationships?.items?.data) throw noDataError();
  return kidsCategoriesAdapter(getItems(page), favourites);
}

export const getKidsContent = async (url: string, isSignedIn?: boolean): Promise<object> =>
  getMyTVData(isSignedIn, adaptKidsContentData(await getContentByUrl(url)));
