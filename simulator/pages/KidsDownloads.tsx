import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { downloadManager } from '../downloads';
import { useAnswer } from './answers';
import { Button } from './Button';
import { Page } from './Page';

export function KidsDownloads() {
  const { data, askAgain } = useAnswer('downloads', () => downloadManager.getAllDownloads());
  const refresh = useEffectEvent(askAgain);
  useEffect(() => {
    const timer = setTimeout(() => refresh(), 500);
    return () => clearTimeout(timer);
  }, [data]);
  const forKids = data?.downloads.filter(({ classification }) => classification === 'KIDS') ?? [];
  return (
    <Page title="Kids downloads">
      <View style={styles.list}>
        {data && !forKids.length && <Text style={styles.text}>Nothing has been downloaded for children yet.</Text>}
        {forKids.map(({ downloadId, title = '', status, progress = 0 }) =>
          status === 'COMPLETED' ? (
            <Button key={downloadId} text={title} onPress={() => downloadManager.playDownload(downloadId, 0)} />
          ) : (
            <Text key={downloadId} style={styles.text}>{`${title}: ${progress}%`}</Text>
          ),
        )}
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { alignItems: 'flex-start', gap: 12, padding: 16 },
  text: { color: '#fff', fontSize: 16 },
});
