import { requireNativeComponent, type ViewProps } from 'react-native';
import type { ControlTypes, DownloadUiStateTypes, ModeTypes } from '../../downloads/DownloadProgressConstants';

type ValueOf<Table> = Table[keyof Table];

export type DownloadProgress = {
  state: ValueOf<typeof DownloadUiStateTypes>;
  /** Percent. */
  progress?: number;
  mode: ValueOf<typeof ModeTypes>;
  controlType?: ValueOf<typeof ControlTypes>;
};
type Props = ViewProps & DownloadProgress & { color: number | null; onChange: () => void };

/** The host draws how far a download is. */
export const DownloadProgressView = requireNativeComponent<Props>('RNDownloadProgressView');
