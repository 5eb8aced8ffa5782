import type { HostViews } from '../../host/contract';
import { hostView } from '../../host/views';

/** The host's player of silent films that run again and again. */
const RNVideoBackgroundView = hostView('RNVideoBackgroundView');

export const VideoBackground = (props: Omit<HostViews['RNVideoBackgroundView'], 'shouldLoop'>) => (
  <RNVideoBackgroundView {...props} shouldLoop />
);
