import type { ComponentType } from 'react';
import { AppRegistry } from 'react-native';
import { type HostPages, hostPages } from '../web/screens';
import { Account } from './Account';
import { DetailsPage } from './Details';
import { Home } from './Home';
import { KidsDownloads } from './KidsDownloads';
import { Player } from './Player';
import { Shop } from './Shop';
import { Document, WebPage } from './WebPage';

/**
 * The host's own pages, by the names under which the app opens them. They show what the app answers and hold no rules
 * of their own.
 */
const pages: { [Name in keyof HostPages]: ComponentType<HostPages[Name]> } = {
  home: Home,
  pdp: DetailsPage,
  player: Player,
  account: Account,
  kidsDownloads: KidsDownloads,
  web: WebPage,
  document: Document,
  shop: Shop,
};

for (const [name, page] of Object.entries(pages)) {
  hostPages.add(name);
  AppRegistry.registerComponent(name, () => page as ComponentType);
}
