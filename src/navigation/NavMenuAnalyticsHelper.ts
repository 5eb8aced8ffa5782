import { Analytics } from '../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../foundation/analytics/TrackingUtil';
import type { MenuItem } from '../host/records/menu';
import { getSelectedMenu } from './NavMenuHelpers';

const { INTERACTION_TYPE, PAGE_TYPE, SECTION_TYPES, TRACK_ACTIONS } = AnalyticsConstants;

const HOME = 'home';

const getMenuAlias = (menu: MenuItem | null) => menu?.alias?.toLowerCase() ?? '';

/** Reports a tap on a top item that leads to the home page or away from it. Leaving it counts in two reports. */
export function trackMenuSelection(menu: MenuItem): void {
  const current = getMenuAlias(getSelectedMenu());
  const destination = getMenuAlias(menu);
  if (current === destination || ![current, destination].includes(HOME)) return;
  for (const origin of current === HOME ? [PAGE_TYPE.DETAILS, HOME] : [PAGE_TYPE.DETAILS]) {
    Analytics.trackAction(TRACK_ACTIONS.LINK_CLICK, [{ sectionType: SECTION_TYPES.SITE_SECTION, sectionValue: HOME }], {
      pageType: PAGE_TYPE.HOME,
      linkDetails: buildLinkDetails('left-nav', origin, '', destination, INTERACTION_TYPE.CLICK),
    });
  }
}
