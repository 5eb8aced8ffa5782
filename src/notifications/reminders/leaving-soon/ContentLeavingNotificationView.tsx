import { useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { Animated, Easing, PanResponder, ScrollView, useAnimatedValue, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { attempt, inBackground } from '../../../foundation/logObject';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../../foundation/storage/AsyncStorageWrapper';
import { getCurrentInstant } from '../../../foundation/time/DateUtil';
import { host } from '../../../host/host';
import type { LeavingSoonAsset } from '../../../host/records/myTv';
import { useAppSelector } from '../../../state/store';
import { announce } from '../../../ui/announce';
import { LeavingContentModule } from '../LeavingContentModule';
import { LeavingSoonRealmWrapper } from '../LeavingSoonRealmWrapper';
import { isBeforeLastReminder } from '../LeavingSoonService';
import { ContentLeavingButtons } from './ContentLeavingButtons';
import { ContentLeavingEpisode } from './ContentLeavingEpisode';
import { getStyles, isLongView, notificationViewHeight } from './ContentLeavingStyles';

type Choice = {
  /** For analytics. */
  option: string;
  tellsAsset: boolean;
  open?: (asset: LeavingSoonAsset) => void;
  remember: (contentId: string) => void;
};

const postpone = (contentId: string) => LeavingSoonRealmWrapper.setReminderForNotification(contentId);
const stopReminders = (contentId: string) => LeavingSoonRealmWrapper.markNotificationAsDissmissed(contentId);

/** The ways out of the banner. */
const choices = {
  play: {
    option: 'clickToPlayFromContentLeavingBanner',
    tellsAsset: true,
    open: (asset) => LeavingContentModule.playAssetFromNotification(asset),
    remember: stopReminders,
  },
  details: {
    option: 'clickToDetailsFromContentLeavingBanner',
    tellsAsset: true,
    open: (asset) => LeavingContentModule.navigateToPdpFromNotification(asset),
    remember: postpone,
  },
  remind: { option: 'contentLeavingBannerRemindMeLater', tellsAsset: false, remember: postpone },
  decline: { option: 'contentLeavingBannerNoThanks', tellsAsset: false, remember: stopReminders },
  swipe: { option: 'contentLeavingBannerDismiss', tellsAsset: true, remember: postpone },
} satisfies Record<string, Choice>;
export type LeavingChoice = keyof typeof choices;

/** Reminds of an episode that is about to leave the service. The host shows it over its own content. */
export function ContentLeavingNotificationView() {
  const asset = useAppSelector((state) => state.leavingSoon.asset);
  return asset && <Banner asset={asset} />;
}

const SLIDE_MS = 350;

function Banner({ asset }: { asset: LeavingSoonAsset }) {
  const { width: screenWidth, isLandscape } = useAppSelector((state) => state.screenDimensions);
  const { bottom, left, right } = useSafeAreaInsets();
  const offset = useAnimatedValue(notificationViewHeight);
  const [dismissing, setDismissing] = useState(false);

  const slide = useCallback(
    (toValue: number, onEnd?: () => void) =>
      Animated.timing(offset, {
        toValue,
        duration: SLIDE_MS,
        easing: Easing.out(Easing.circle),
        useNativeDriver: true,
      }).start(onEnd),
    [offset],
  );
  const choose = useCallback(
    (name: LeavingChoice) => {
      if (dismissing) return;
      const { option, tellsAsset, open, remember }: Choice = choices[name];
      host.RNLeavingContentAnalytics.trackAction(tellsAsset ? asset : null, option);
      open?.(asset);
      setDismissing(true);
      slide(notificationViewHeight, () => {
        LeavingContentModule.notificationContainerDismissed();
        const written = AsyncStorageWrapper.setItem(
          STORAGE_KEY.LAST_LEAVING_CONTENT_NOTIFICATION_UNIX_TIME,
          getCurrentInstant(),
        );
        inBackground(written, 'time of the last reminder');
      });
      attempt(() => remember(asset.contentId), 'next reminder');
    },
    [asset, dismissing, slide],
  );

  const visible = useEffectEvent(() => {
    host.RNLeavingContentAnalytics.trackAction(asset, 'contentLeavingBannerVisible');
    announce([asset.leavingSoonText, asset.seriesName, asset.title].filter(Boolean).join(', '));
  });
  useEffect(() => {
    slide(0);
    visible();
  }, [slide]);

  const { panHandlers } = useMemo(
    () =>
      PanResponder.create({
        // Sideways moves are the pager's.
        onMoveShouldSetPanResponderCapture: (_, { dy, vy }) => vy >= 0.8 || dy > notificationViewHeight / 2,
        onPanResponderGrant: () => choose('swipe'),
      }),
    [choose],
  );

  const showRemindButton = isBeforeLastReminder(asset);
  const width = screenWidth - left - right;
  const isLong = isLongView(width, isLandscape);
  const styles = getStyles(width, isLong, showRemindButton);
  // Out of sight is below the space for the home bar too.
  const translateY = offset.interpolate({
    inputRange: [0, notificationViewHeight],
    outputRange: [0, notificationViewHeight + bottom],
  });
  const insets = { paddingBottom: bottom, paddingLeft: left, paddingRight: right };
  const content = (
    <>
      <ContentLeavingEpisode asset={asset} styles={styles} onChoose={choose} />
      <ContentLeavingButtons showRemindButton={showRemindButton} styles={styles} onChoose={choose} />
    </>
  );
  return (
    <View style={styles.area} pointerEvents="box-none">
      <Animated.View style={[styles.banner, insets, { transform: [{ translateY }] }]} {...panHandlers}>
        {isLong ? (
          <View style={styles.row}>{content}</View>
        ) : (
          <ScrollView horizontal pagingEnabled showsHorizontalScrollIndicator={false} scrollEnabled={!dismissing}>
            {content}
          </ScrollView>
        )}
      </Animated.View>
    </View>
  );
}
