import { ActivityIndicator, Image, StyleSheet, Text, View } from 'react-native';
import type { EpisodeRecord, SeasonRecord } from '../../src/host/records/catalogue';
import { startDownload } from '../downloads';
import { isSignedIn } from '../nativeModules';
import { ask } from '../web/app';
import { screens } from '../web/screens';
import { toast } from '../web/toast';
import { useAnswer, useReturns } from './answers';
import { Button } from './Button';
import { episodeToPlay } from './episodeToPlay';
import { Page } from './Page';
import { play, Rail, type Title } from './Rail';

type Details = Title & {
  synopsisLong?: string | null;
  seriesUuid?: string | null;
  programmeUuid?: string | null;
  isAvailable?: boolean;
  isAssetInTheWatchlist?: boolean;
  seasons?: SeasonRecord[];
  shortforms?: Title[];
  recommendations?: Title[];
};

/** A title's page. It is opened with any record that names the title. */
export function DetailsPage({ endpoint, contentId, type, title = '', classification }: Title) {
  const returns = useReturns();
  const request = async (): Promise<Details> => {
    if (!endpoint) return ask('getContentByContentID', contentId!, isSignedIn(), true);
    if (classification === 'KIDS') return ask('getContentForKidsDetails', endpoint, type ?? null, isSignedIn());
    return ask('getContentForPdp', endpoint, isSignedIn(), type);
  };
  const { data, error, askAgain } = useAnswer(`${endpoint ?? contentId}`, request, returns);

  if (!data) {
    return (
      <Page title={title ?? ''}>
        {error ? <Text style={styles.text}>The app has no answer.</Text> : <ActivityIndicator style={styles.wait} />}
      </Page>
    );
  }
  const { seasons = [], shortforms = [], recommendations = [], isAssetInTheWatchlist: isKept } = data;
  const playable = seasons.length ? episodeToPlay(seasons) : data.isAvailable ? data : undefined;
  const minutes = Math.floor((playable?.streamPosition ?? 0) / 60);

  async function openNextEpisode() {
    const following = await ask('getNextEpisodeDetail', endpoint ?? null).catch(() => undefined);
    if (following) screens.replace('pdp', following);
    else toast('That was the last one.');
  }

  async function changeWatchlist() {
    const uuid = (data!.programmeUuid ?? data!.seriesUuid)!;
    await ask(isKept ? 'removeFromWatchlist' : 'addToWatchlist', uuid).catch((refusal: Error) =>
      toast(refusal.message),
    );
    askAgain();
  }

  return (
    <Page title={data.title ?? ''}>
      <Image source={{ uri: data.landscapeUrl ?? '' }} style={styles.picture} />
      <View style={styles.buttons}>
        {playable && <Button text={minutes ? `Resume from ${minutes} min` : 'Play'} onPress={() => play(playable)} />}
        {shortforms[0] && <Button text="Trailer" onPress={() => screens.open('player', shortforms[0])} />}
        {type === 'ASSET/EPISODE' && <Button text="Next episode" onPress={openNextEpisode} />}
        <Button text={isKept ? 'Remove from My TV' : 'Add to My TV'} onPress={() => screens.forUser(changeWatchlist)} />
        {playable && <Button text="Download" onPress={() => screens.forUser(() => startDownload(playable))} />}
      </View>
      <Text style={styles.text}>{[data.availabilityInfo, data.synopsisLong].filter(Boolean).join('\n\n')}</Text>
      {seasons.map(({ title, episodes }) => (
        <Rail
          key={title}
          title={title}
          items={episodes.map((episode: EpisodeRecord) => ({ ...episode, title: episode.pdpEpisodeTitle }))}
        />
      ))}
      <Rail title="More like this" items={recommendations} />
    </Page>
  );
}

const styles = StyleSheet.create({
  picture: { width: '100%', aspectRatio: 16 / 9, maxHeight: 420 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 16 },
  text: { marginHorizontal: 16, color: '#fff', fontSize: 14, lineHeight: 20 },
  wait: { margin: 40 },
});
