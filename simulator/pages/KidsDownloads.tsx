import { Text } from 'react-native';
import { downloadManager } from '../downloads';
import { useAnswer } from './answers';
import { Page } from './Page';

export function KidsDownloads() {
  const { data } = useAnswer('downloads', () => downloadManager.getAllDownloads());
  const forKids = data?.downloads.filter(({ classification }) => classification === 'KIDS') ?? [];
  return (
    <Page title="Kids downloads">
      {forKids.map(({ downloadId, title, status, progress = 0 }) => (
        <Text key={downloadId} style={{ margin: 16, color: '#fff' }}>{`${title} ${status} ${progress}%`}</Text>
      ))}
    </Page>
  );
}
