import { type ReactNode, useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { Animated, Easing, PanResponder, ScrollView, useAnimatedValue, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { attempt, inBackground } from '../../../foundation/logObject';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../../foundation/storage/AsyncStorageWrapper';
import { getCurrentInstant } from '../../../foundation/time/DateUtil';
import type { LeavingSoonAsset } from '../../../host/records/myTv';
import { getStore, useAppSelector } from '../../../state/store';
import { announce } from '../../../ui/announce';
import { LeavingContentAnalyticsOption, LeavingContentModule, trackAction } from '../LeavingContentModule';
import { isBeforeLastReminder, markNotificationAsDissmissed, setReminderForNotification } from '../LeavingSoonService';
import { ContentLeavingNotificationButtonView } from './ContentLeavingNotificationButtonView';
import { ContentLeavingNotificationAssetView } from './ContentLeavingNotificationAssetView';
import { getStyles, isLongView, notificationViewHeight } from './ContentLeavingStyles';

type Choice = {
  option: Parameters<typeof trackAction>[1];
  tellsAsset: boolean;
  open?: (asset: LeavingSoonAsset) => void;
  remember: (contentId: string) => void;
};

const { PLAY, DETAILS, REMIND, BUTTON_DISMISS, GESTURE_DISMISS, VISIBILITY } = LeavingContentAnalyticsOption;

/** The ways out of the banner. */
const choices = {
  play: {
    option: PLAY,
    tellsAsset: true,
    open: (asset) => LeavingContentModule.playAssetFromNotification(asset),
    remember: markNotificationAsDissmissed,
  },
  details: {
    option: DETAILS,
    tellsAsset: true,
    open: (asset) => LeavingContentModule.navigateToPdpFromNotification(asset),
    remember: setReminderForNotification,
  },
  remind: { option: REMIND, tellsAsset: false, remember: setReminderForNotification },
  decline: { option: BUTTON_DISMISS, tellsAsset: false, remember: markNotificationAsDissmissed },
  swipe: { option: GESTURE_DISMISS, tellsAsset: true, remember: setReminderForNotification },
} satisfies Record<string, Choice>;

/** Reminds of an episode that is about to leave the service. The host shows it over its own content. */
export function ContentLeavingNotificationView() {
  const asset = useAppSelector((state) => state.leavingSoon.asset);
  return asset && <Banner asset={asset} />;
}

type LayoutProps = { styles: ReturnType<typeof getStyles>; dismissing: boolean; children: ReactNode };

export const ContentLeavingNotificationLong = ({ styles, children }: LayoutProps) => (
  <View style={styles.row}>{children}</View>
);

/** A swipe sideways leads from the episode to the buttons. */
export const ContentLeavingNotificationShort = ({ dismissing, children }: LayoutProps) => (
  <ScrollView horizontal pagingEnabled showsHorizontalScrollIndicator={false} scrollEnabled={!dismissing}>
    {children}
  </ScrollView>
);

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
    (name: keyof typeof choices) => {
      if (dismissing) return;
      const { option, tellsAsset, open, remember }: Choice = choices[name];
      trackAction(tellsAsset ? asset : null, option);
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
    trackAction(asset, VISIBILITY);
    announce([asset.leavingSoonText, asset.seriesName, asset.title].filter(Boolean).join(', '));
  });
  useEffect(() => {
    slide(0);
    visible();
    return () => {
      // Its user has signed out: the host's container would stay, empty.
      if (!getStore().getState().leavingSoon.asset) LeavingContentModule.notificationContainerDismissed();
    };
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
  const Layout = isLong ? ContentLeavingNotificationLong : ContentLeavingNotificationShort;
  return (
    <View style={styles.area} pointerEvents="box-none">
      <Animated.View style={[styles.banner, insets, { transform: [{ translateY }] }]} {...panHandlers}>
        <Layout styles={styles} dismissing={dismissing}>
          <ContentLeavingNotificationAssetView asset={asset} styles={styles} onChoose={choose} />
          <ContentLeavingNotificationButtonView showRemindButton={showRemindButton} styles={styles} onChoose={choose} />
        </Layout>
      </Animated.View>
    </View>
  );
}
