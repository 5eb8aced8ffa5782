import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { selectFirstMenuItem, selectMenuBySectionNavigation } from '../navigation/NavMenuHelpers';

/** The host opens sections. It is told of each selection as of a tap in the menu. */
export const JSMenuCommunicator = {
  navigateToHomepage: (origin?: string) => selectFirstMenuItem(origin),
  navigateToSection: (sectionNavigation: string) => selectMenuBySectionNavigation(sectionNavigation),
  openMenuForKidsSection: () => selectMenuBySectionNavigation(HexoConstants.SectionNavigationTypes.KIDS),
};
