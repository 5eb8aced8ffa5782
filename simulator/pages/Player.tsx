import { useEffect, useRef, useState } from 'react';
import { ImageBackground, StyleSheet, Text, View } from 'react-native';
import { ask, call } from '../web/app';
import { screens } from '../web/screens';
import { useAnswer } from './answers';
import { Button } from './Button';
import { Page } from './Page';
import { isLive, isVideo, type Title } from './Rail';

const asTime = (seconds: number) => new Date(seconds * 1000).toISOString().slice(11, 19);

/** There is no video: the time runs, and the app hears of it as from a device's player. */
export function Player(item: Title) {
  const { title, contentId, endpoint, streamPosition, durationSeconds, durationMinutes } = item;
  const length = durationSeconds ?? (durationMinutes ?? 60) * 60;
  const [position, setPosition] = useState(streamPosition ?? 0);
  const watched = isLive(item) || isVideo(item) ? null : contentId;
  const hasEnded = position >= length;
  const last = useRef(position);

  useEffect(() => {
    last.current = position;
    const timer = setTimeout(() => setPosition(Math.min(position + 1, length)), 1000);
    return () => clearTimeout(timer);
  }, [position, length]);
  useEffect(() => {
    if (!watched) return;
    return () => void call('JSUpdateCacheStreamPositionModule', 'updateCacheStreamPosition', watched, last.current);
  }, [watched]);

  const { error } = useAnswer(`${contentId}`, async () => {
    if (isVideo(item)) await ask('getShortformVideoPlayoutDetails', contentId!);
  });
  const { data: next } = useAnswer(`after ${endpoint} ${hasEnded}`, async () =>
    hasEnded && watched && endpoint ? ask('getBingeWatchingCollection', endpoint) : undefined,
  );
  const following = next && 'trailers' in next ? next.trailers?.[0] : (next as Title | undefined);

  return (
    <Page title={title ?? ''} isScrolled={false}>
      <ImageBackground source={{ uri: item.landscapeUrl ?? item.posterUrl ?? '' }} style={styles.picture}>
        {Boolean(error) && <Text style={styles.time}>The app gives no address to play.</Text>}
        {following?.title && (
          <Button text={`Next: ${following.title}`} onPress={() => screens.replace('player', following)} />
        )}
      </ImageBackground>
      {isLive(item) ? (
        <Text style={styles.time}>Live</Text>
      ) : (
        <View style={styles.controls}>
          <Text style={styles.time}>{`${asTime(position)} / ${asTime(length)}`}</Text>
          <input
            type="range"
            aria-label="Position"
            max={length}
            value={position}
            onChange={(event) => setPosition(Number(event.target.value))}
          />
        </View>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000' },
  controls: { padding: 16, paddingBottom: 48 },
  time: { padding: 8, color: '#fff', textAlign: 'center' },
});
