import { Analytics } from '../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../foundation/analytics/TrackingUtil';
import type { MenuItem } from '../host/records/menu';
import { getSelectedMenu } from './NavMenuHelpers';

const { INTERACTION_TYPE, PAGE_TYPE, SECTION_TYPES, TRACK_ACTIONS } = AnalyticsConstants;

const HOME = 'home';
/** Only ways to these sections and from them are reported. */
const MENU_ITEMS_AVAILABLE_FOR_TRACKING = [HOME];

export const getMenuAlias = (menu: MenuItem | null) => menu?.alias?.toLowerCase() ?? null;

/** Reports a tap on a top item: with `recordOrigin` by the section that it leaves, else as one of the details pages. */
export function trackMenuSelection(
  menuToSelect: MenuItem,
  { recordOrigin, checkDestinationIsTrackable } = { recordOrigin: false, checkDestinationIsTrackable: true },
): void {
  const current = getMenuAlias(getSelectedMenu()) ?? '';
  const destination = getMenuAlias(menuToSelect) ?? '';
  const isTracked =
    MENU_ITEMS_AVAILABLE_FOR_TRACKING.includes(current) ||
    (checkDestinationIsTrackable && MENU_ITEMS_AVAILABLE_FOR_TRACKING.includes(destination));
  if (!isTracked || current === destination) return;
  const page = recordOrigin ? current : PAGE_TYPE.DETAILS;
  Analytics.trackAction(TRACK_ACTIONS.LINK_CLICK, [{ sectionType: SECTION_TYPES.SITE_SECTION, sectionValue: HOME }], {
    pageType: PAGE_TYPE.HOME,
    linkDetails: buildLinkDetails('left-nav', page, '', destination, INTERACTION_TYPE.CLICK),
  });
}
