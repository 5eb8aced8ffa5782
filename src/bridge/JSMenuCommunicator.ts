import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import type { AppModule } from '../host/appContract';
import { selectFirstMenuItem, selectMenuBySectionNavigation } from '../navigation/NavMenuHelpers';

/** The host opens sections. It is told of each selection as of a tap in the menu. */
export const JSMenuCommunicator: AppModule<'JSMenuCommunicator'> = {
  navigateToHomepage: (origin) => selectFirstMenuItem(origin),
  navigateToSection: (sectionNavigation) => selectMenuBySectionNavigation(sectionNavigation),
  openMenuForKidsSection: () => selectMenuBySectionNavigation(HexoConstants.SectionNavigationTypes.KIDS),
};
