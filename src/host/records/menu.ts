import type { ImageSourcePropType } from 'react-native';
import type { EpisodeRecord, NodeRecord, WatchLiveRecord } from './catalogue';

/** What the document lacks is null. */
export type MenuEntry = Readonly<{
  identifier: string | null;
  alias: string | null;
  title: string | null;
  sectionNavigation: string | null;
  type: string | null;
  endpoint?: string | null;
  showWhenLoggedIn: boolean;
  showWhenLoggedOut: boolean;
  isSelected?: boolean;
}>;

/** `template` is the stylesheet's layout for live channels. */
export type SubmenuItem = MenuEntry & Readonly<{ template?: unknown }>;

export type MenuItem = MenuEntry &
  Readonly<{
    color: string | null;
    imageUrl?: string | null;
    image?: ImageSourcePropType;
    submenus?: readonly SubmenuItem[] | null;
    isExpanded?: boolean;
  }>;

export type AccountSubmenuItem = Readonly<{ title: string | null; type: string | null; endpoint?: string | null }>;

export type AccountMenuItem = Readonly<{
  title: string | null;
  subtitle: string | null;
  type: string | null;
  endpoint: string | null;
  submenus?: Readonly<{ type: 'List'; items: readonly AccountSubmenuItem[] }>;
}>;

export type SettingsItem = Readonly<{
  title: string;
  identifier: string;
  image?: ImageSourcePropType;
  items?: readonly AccountMenuItem[];
}>;

/** A title, not the items of a rail. */
export type TitleRecord = Exclude<NodeRecord, readonly unknown[]>;

/** Where a link leads: the host opens it. */
export type DeepLinkObject = Readonly<{
  deepLink: string;
  type: string;
  sectionNavigation?: string | null;
  linearChannel?: WatchLiveRecord;
  /** The campaign that the link belongs to. */
  DCMP?: string;
  action?: 'add-to-watchlist' | null;
  slugLocation?: string | null;
  endpoint?: string | null;
  selectedCategoryTitle?: string | null;
  selectedCategoryId?: string | null;
  title?: string | null;
  episodeInfo?: Readonly<Pick<EpisodeRecord, 'episodeNumber' | 'seasonNumber'>>;
  asset?: TitleRecord;
  addToWatchlist: boolean;
  shouldPlayout: boolean;
  slug: string | null;
}>;
