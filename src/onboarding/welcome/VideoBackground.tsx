import { requireNativeComponent, type StyleProp, type ViewStyle } from 'react-native';

type Events = { onStartBuffering: () => void; onStartPlaying: () => void; onVideoEnded: () => void };
type Props = Events & { urlString?: string | null; style?: StyleProp<ViewStyle> };

/** The host's player of silent films that run again and again. */
const RNVideoBackgroundView = requireNativeComponent<Props & { shouldLoop: boolean }>('RNVideoBackgroundView');

export const VideoBackground = (props: Props) => <RNVideoBackgroundView {...props} shouldLoop />;
