import type { ImageProps, ImageSourcePropType } from 'react-native';
import * as web from 'react-native-web';
import { nativeModules } from '../nativeModules';

const files = import.meta.glob<string>(['../images/*.svg', '../../assets/vectors/**/*.svg'], {
  eager: true,
  query: '?raw',
  import: 'default',
});
/** Without a size: it is up to the styles, as on a device. */
const drawings = Object.fromEntries(
  Object.entries(files).map(([path, svg]) => [
    path.match(/([^/]+)\.svg$/)![1]!,
    { uri: `data:image/svg+xml,${encodeURIComponent(svg)}` },
  ]),
);

/** The names in the host's package for which another drawing stands. */
const SAME: Record<string, string> = {
  menu_logo: 'sign_in_logo_phone',
  sign_in_logo: 'sign_in_logo_phone',
  close_icon: 'cross_icon',
  my_account_app_icon: 'push_appIcon',
  'green-tick': 'ic_tick_green',
  icTickGreen: 'ic_tick_green',
  icExclamationMarkRed: 'ic_exclamation_mark_red',
  icExclamationMarkWhite: 'ic_exclamation_mark_white',
  icPlay: 'play_icon',
  HomeRailArrow: 'home_rail_arrow',
  HomeLiveNow: 'ic_home_live_now',
  placeholder_16_9: 'landscape_asset_placeholder',
  placeholder_9_16: 'portrait_asset_placeholder',
  landscapeAssetPlaceholder: 'landscape_asset_placeholder',
  portraitAssetPlaceholder: 'portrait_asset_placeholder',
};

/** The service has another name in Germany. */
const LOGOS = ['menu_logo', 'sign_in_logo', 'sign_in_logo_tablet'];

function find(source: ImageSourcePropType | undefined) {
  const name = typeof source === 'object' && 'uri' in source ? source.uri : undefined;
  if (!name) return source;
  const isGermanLogo = LOGOS.includes(name) && nativeModules.RNInitialisation.territory === 'DE';
  return drawings[isGermanLogo ? 'ixo_logo' : (SAME[name] ?? name)] ?? source;
}

/** Knows the images of the host's package by their names. The app's own have their size before they are loaded. */
export const Image = Object.assign(
  ({ source, ...props }: ImageProps) => (
    <web.Image {...props} source={find(source)} defaultSource={typeof source === 'number' ? source : undefined} />
  ),
  web.Image,
);
