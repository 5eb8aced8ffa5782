import { useEffect, useRef, useState } from 'react';
import { AccessibilityInfo, Image } from 'react-native';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { logObject } from '../../foundation/logObject';
import { filling } from '../../ui/FastImageBackground';
import { VideoBackground } from './VideoBackground';

export const videoState = {
  STARTED: 'STARTED',
  STARTED_BUFFERING: 'STARTED_BUFFERING',
  STARTED_PLAYING: 'STARTED_PLAYING',
} as const;

/** Where the configuration has no time, in milliseconds. */
const USUAL_TIMEOUT = 5000;

type Props = { backgroundVideoUrl?: string | null; immersiveFallbackImageUrl?: string | null };

/**
 * A film as a background. When it doesn't start in time, or ends, a still picture takes its place for good, and at once
 * for whoever has asked the device for less motion.
 */
export function ImmersiveComponent({ backgroundVideoUrl, immersiveFallbackImageUrl }: Props) {
  const videoPhase = useRef<keyof typeof videoState>(videoState.STARTED);
  const [showImage, setShowImage] = useState(false);
  const giveUp = () => setShowImage(true);

  useEffect(() => {
    const calmDown = (isAsked: boolean) => isAsked && setShowImage(true);
    const listener = AccessibilityInfo.addEventListener('reduceMotionChanged', calmDown);
    AccessibilityInfo.isReduceMotionEnabled().then(calmDown, (error: unknown) => logObject(error, 'reduced motion'));
    return () => listener.remove();
  }, []);

  useEffect(() => {
    if (!backgroundVideoUrl) return;
    const { startBufferingTimeout = USUAL_TIMEOUT, startPlayingTimeout = USUAL_TIMEOUT } =
      getConfigValue(ConfigConstants.IMMERSIVE_VIDEO_TIMEOUTS) ?? {};
    const isPlaying = () => videoPhase.current === videoState.STARTED_PLAYING;
    let timer = setTimeout(() => {
      if (isPlaying()) return;
      if (videoPhase.current === videoState.STARTED) return giveUp();
      timer = setTimeout(() => {
        if (!isPlaying()) giveUp();
      }, startPlayingTimeout);
    }, startBufferingTimeout);
    return () => clearTimeout(timer);
  }, [backgroundVideoUrl]);

  if (!showImage) {
    return (
      <VideoBackground
        urlString={backgroundVideoUrl}
        style={filling}
        onStartBuffering={() => (videoPhase.current = videoState.STARTED_BUFFERING)}
        onStartPlaying={() => (videoPhase.current = videoState.STARTED_PLAYING)}
        onVideoEnded={giveUp}
      />
    );
  }
  if (!immersiveFallbackImageUrl) return null;
  return <Image source={{ uri: immersiveFallbackImageUrl }} style={filling} resizeMode="cover" />;
}
