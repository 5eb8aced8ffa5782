import { Image, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { isSignedIn } from '../nativeModules';
import { screens } from '../web/screens';
import { useAnswer, useAppState } from './answers';
import { ask } from '../web/app';

/** As much of the catalogue's records as the host's pages show. */
export type Title = {
  type?: string;
  title?: string | null;
  endpoint?: string | null;
  contentId?: string | null;
  classification?: string | null;
  landscapeUrl?: string | null;
  posterUrl?: string | null;
  portraitUrl?: string | null;
  /** The watched or elapsed share. */
  progress?: number | null;
  /** Seconds. */
  streamPosition?: number | null;
  durationSeconds?: number | null;
  durationMinutes?: number | null;
  showPremiumBadge?: boolean;
  isNow?: boolean;
  duration?: string | number | null;
} & Partial<Record<'timeInfoString' | 'availabilityInfo' | 'dateTime' | 'seasonsAsString', string | null>>;

/** Single events too: the catalogue has no details of them. */
export const isLive = ({ type }: Title) => /LIVE|LINEAR|SLE/.test(type ?? '');
export const isVideo = ({ type }: Title) => /^ASSET.SHORTFORM/.test(type ?? '');
/** Only trailers and other short videos play for everybody. */
export const play = (item: Title) =>
  isVideo(item) ? screens.open('player', item) : screens.openForUser('player', item);
const open = (item: Title) => (isLive(item) || isVideo(item) ? play(item) : screens.open('pdp', item));

function Tile({ item, isPortrait }: { item: Title; isPortrait: boolean }) {
  const [width, height] = isPortrait ? [120, 180] : [208, 117];
  const picture = (isPortrait && item.portraitUrl) || item.landscapeUrl || item.posterUrl;
  const line = item.timeInfoString ?? item.availabilityInfo ?? item.dateTime ?? item.seasonsAsString ?? item.duration;
  const badge = item.isNow ? 'LIVE' : item.showPremiumBadge ? 'PASS' : '';
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={item.title ?? ''}
      style={{ width }}
      onPress={() => open(item)}
    >
      <Image source={{ uri: picture ?? '' }} style={[styles.picture, { height }]} />
      {badge !== '' && <Text style={styles.badge}>{badge}</Text>}
      {Boolean(item.progress) && <View style={[styles.progress, { width: width * item.progress! }]} />}
      <Text numberOfLines={1} style={styles.text}>
        {item.title}
      </Text>
      <Text numberOfLines={1} style={styles.line}>
        {line}
      </Text>
    </Pressable>
  );
}

type RailProps = { title?: string | null; items?: readonly (Title | null)[]; isPortrait?: boolean };

export const Rail = ({ title, items = [], isPortrait = false }: RailProps) =>
  items.length > 0 && (
    <View style={styles.rail}>
      <Text accessibilityRole="header" style={styles.head}>
        {title}
      </Text>
      <ScrollView horizontal contentContainerStyle={styles.tiles}>
        {items.map((item, index) => item && <Tile key={index} item={item} isPortrait={isPortrait} />)}
      </ScrollView>
    </View>
  );

/** The rails that depend on the user, by the ends of their addresses: the catalogue has nothing in them. */
const PERSONAL_SECTIONS = { personalised_movies_recs: 'movies', personalised_ents_recs: 'entertainment' };

async function itemsOf(endpoint: string): Promise<readonly (Title | null)[]> {
  const section = Object.entries(PERSONAL_SECTIONS).find(([id]) => endpoint.endsWith(id))?.[1];
  if (!section) return ask('getCatalogCollections', endpoint);
  const items = isSignedIn() ? await ask('getPersonalisedRecs', section) : [];
  return items.flatMap((item) => ('coldProfile' in item ? [] : item));
}

/** Its items are asked for when it is shown. */
export function FetchedRail({ endpoint, ...props }: RailProps & { endpoint: string }) {
  const { data } = useAnswer(`${endpoint} ${isSignedIn()}`, () => itemsOf(endpoint));
  return <Rail {...props} items={data} />;
}

export type FollowedList = 'selectContinueWatchingAssets' | 'selectWatchListAssets';

/** It follows a list of the signed-in user. */
export const FollowedRail = ({ selector, ...props }: RailProps & { selector: FollowedList }) => (
  <Rail {...props} items={useAppState(selector)} />
);

const styles = StyleSheet.create({
  rail: { marginTop: 16 },
  head: { marginHorizontal: 16, marginBottom: 8, color: '#fff', fontSize: 16 },
  tiles: { gap: 12, paddingHorizontal: 16 },
  picture: { borderRadius: 6, backgroundColor: '#293837' },
  badge: { position: 'absolute', top: 6, left: 6, padding: 3, color: '#fff', backgroundColor: '#00838a', fontSize: 10 },
  progress: { height: 3, marginTop: -3, backgroundColor: '#00b5b8' },
  text: { marginTop: 6, color: '#fff', fontSize: 13 },
  line: { color: '#9fb0af', fontSize: 12 },
});
