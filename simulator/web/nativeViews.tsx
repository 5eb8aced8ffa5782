import { type ComponentType, useEffect, useEffectEvent, useState } from 'react';
import type { ViewProps } from 'react-native';
import { Pressable, Text, View } from 'react-native-web';

type Handler = (event: object) => void;
type VideoProps = ViewProps &
  Partial<Record<'onStartBuffering' | 'onStartPlaying' | 'onVideoEnded', Handler>> & { urlString?: string | null };

/** Plays a picture of the mock back end: it moves. It buffers for as long as the back end keeps it waiting. */
function VideoBackground({ urlString, onStartBuffering, onStartPlaying, onVideoEnded: _, ...props }: VideoProps) {
  const [picture, setPicture] = useState<string>();
  const buffer = useEffectEvent(() => onStartBuffering?.({ nativeEvent: {} }));
  const play = useEffectEvent((loaded: Blob) => {
    setPicture(URL.createObjectURL(loaded));
    onStartPlaying?.({ nativeEvent: {} });
  });
  useEffect(() => {
    if (!urlString) return;
    buffer();
    fetch(urlString).then(
      async (response) => response.ok && play(await response.blob()),
      () => undefined,
    );
  }, [urlString]);
  return (
    <View {...props} style={[props.style, { overflow: 'hidden' }]}>
      {picture && <img className="video" src={picture} alt="" />}
    </View>
  );
}

type ProgressProps = ViewProps & {
  state?: number;
  progress?: number;
  mode?: number;
  controlType?: number;
  onChange?: Handler;
};

/** By the numbers of the states: requested, queued, downloading, completed, failed, error, paused. */
const SIGNS = ['', '…', '…', '', '✓', '!', '!', '▶'];

function DownloadProgress({
  state = 0,
  progress = 0,
  mode,
  controlType,
  onChange,
  accessible,
  accessibilityLabel,
  ...props
}: ProgressProps) {
  const sign = mode === 1 ? '✕' : SIGNS[state] || (controlType === 1 ? '‖' : '■');
  const filled = `conic-gradient(#00a6a8 ${progress}%, #fff6 0)`;
  return (
    <Pressable
      tabIndex={accessible === false ? -1 : 0}
      accessibilityLabel={accessibilityLabel}
      onPress={() => onChange?.({ nativeEvent: {} })}
    >
      <View {...props} style={[props.style, { borderRadius: 99, backgroundImage: filled, padding: 3 } as object]}>
        <View style={{ flex: 1, borderRadius: 99, backgroundColor: '#142524', justifyContent: 'center' }}>
          <Text style={{ color: '#fff', fontSize: 12, textAlign: 'center' }}>{sign}</Text>
        </View>
      </View>
    </Pressable>
  );
}

/** The host's native views, drawn as far as the app's screens need them. */
const views: Record<string, ComponentType<never>> = {
  RNVideoBackgroundView: VideoBackground,
  RNDownloadProgressView: DownloadProgress,
};

export const requireNativeComponent = (name: string) =>
  views[name] ?? ((props: ViewProps) => <View {...props} testID={name} />);
