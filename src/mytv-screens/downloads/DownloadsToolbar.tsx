import { useEffect, useState } from 'react';
import { Animated, Image, type ImageSourcePropType, TouchableHighlight, useAnimatedValue, View } from 'react-native';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { isAndroid } from '../../host/platform';
import { rememberUser } from '../../identity/currentUser';
import { getLabel } from '../../labels/getLabel';
import { DeepLinkRoutes } from '../../mytv/MyTvConstants';
import { customAlert } from '../../ui/AlertUtil';
import { announce } from '../../ui/announce';
import { Colors } from '../../ui/Colors';
import { Images } from '../../ui/Images';
import { createStyles } from '../../ui/styles';
import { ViewHelper } from '../../ui/ViewHelper';
import { ZelText } from '../../ui/ZelText';
import { UnderlayColor } from '../cells/MyTvCellStyles';
import type { onPressAnalytics } from './DownloadsScreenActions';

const getStyles = createStyles(({ isTablet }) => ({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    height: isTablet ? 60 : 40,
    marginHorizontal: 20,
  },
  button: { marginLeft: 20, borderRadius: 5 },
  content: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: 24, height: 24, resizeMode: 'contain' },
  text: { marginLeft: 6, color: Colors.WHITE, fontSize: 15, lineHeight: 24 },
}));

const fade = (opacity: Animated.Value, toValue: number) =>
  Animated.timing(opacity, { toValue, duration: 250, useNativeDriver: true });

const { ACTION_NAME, FEATURE_NAME, LINK_DETAIL_VALUE, TRACK_ACTIONS } = AnalyticsConstants;

type Props = {
  deleteMode: boolean;
  toggleDeleteMode: () => void;
  hasKids: boolean;
  onPressAnalytics: typeof onPressAnalytics;
  /** All but the kids downloads. */
  deleteAllDownloads: () => void;
  /** What the first answer after opening brings counts as there from the start. */
  isUpToDate?: boolean;
};

/** Its buttons fade away while downloads are being deleted. */
export function DownloadsToolbar({ deleteMode, hasKids, isUpToDate = true, ...props }: Props) {
  const opacity = useAnimatedValue(1);
  const [isHidden, setIsHidden] = useState(false);
  /** A button that was not there at first comes in with the others, not under a finger. */
  const [takesKidsButton, setTakesKidsButton] = useState(hasKids);
  const [isSettled, setIsSettled] = useState(isUpToDate);
  if (!isSettled && (isUpToDate || hasKids !== takesKidsButton)) {
    setIsSettled(isUpToDate);
    setTakesKidsButton(hasKids);
  }
  const [wasDeleteMode, setWasDeleteMode] = useState(deleteMode);
  if (wasDeleteMode !== deleteMode) {
    setWasDeleteMode(deleteMode);
    if (!deleteMode) {
      setIsHidden(false);
      setTakesKidsButton(true);
    }
  }
  useEffect(() => {
    if (deleteMode) announce(getLabel('downloads.toolbar_title_delete_mode'));
    else fade(opacity, 1).start();
  }, [deleteMode, opacity]);

  function onToggleDelete() {
    if (deleteMode) return;
    props.toggleDeleteMode();
    fade(opacity, 0).start(({ finished }) => finished && setIsHidden(true));
  }

  function onKidsDeeplink() {
    ViewHelper.startScreen(DeepLinkRoutes.KIDS_DOWNLOADS);
    const { DOWNLOADS_KIDS_DEEPLINK } = LINK_DETAIL_VALUE;
    props.onPressAnalytics(TRACK_ACTIONS.DOWNLOADS_KIDS_DEEPLINK, null, '', false, DOWNLOADS_KIDS_DEEPLINK, '');
  }

  function onDeleteAll() {
    const isSameUser = rememberUser();
    // The host answers with a button's place or with its type: here both are the same number.
    const buttons = [
      { title: getLabel('downloads.alert.delete_all_confirm'), type: 0 },
      { title: getLabel('downloads.alert.delete_all_cancel'), type: 1 },
    ];
    const title = getLabel('downloads.alert.delete_all_title');
    customAlert(title, getLabel('downloads.alert.delete_all_confirmation_message'), buttons, true, (button) => {
      if (button !== 0 || !isSameUser()) return;
      props.deleteAllDownloads();
      const feature = [FEATURE_NAME.DOWNLOADS, ACTION_NAME.DELETE_ALL, ''].join('|');
      const { DOWNLOADS_DELETE_ALL } = LINK_DETAIL_VALUE;
      props.onPressAnalytics(TRACK_ACTIONS.DOWNLOADS_DELETE_ALL, null, '', false, DOWNLOADS_DELETE_ALL, feature);
    });
  }

  return (
    <Animated.View style={[getStyles().strip, { opacity }]}>
      {hasKids && takesKidsButton && !isHidden && (
        <ToolbarButton
          icon={Images.icon.universal.kidsLink}
          text={getLabel('downloads.toolbar.kids')}
          onPress={onKidsDeeplink}
        />
      )}
      {!isHidden && (
        <ToolbarButton
          icon={Images.icon.universal.delete}
          text={getLabel('downloads.toolbar.delete')}
          onPress={onToggleDelete}
          // The host of iOS can't delete all at once.
          onLongPress={isAndroid() ? onDeleteAll : undefined}
        />
      )}
    </Animated.View>
  );
}

type ButtonProps = { icon: ImageSourcePropType; text: string; onPress: () => void; onLongPress?: () => void };

function ToolbarButton({ icon, text, ...handlers }: ButtonProps) {
  const styles = getStyles();
  return (
    <TouchableHighlight
      style={styles.button}
      underlayColor={UnderlayColor}
      hitSlop={10}
      accessibilityRole="button"
      {...handlers}
    >
      <View style={styles.content}>
        <Image source={icon} style={styles.icon} />
        <ZelText style={styles.text}>{text}</ZelText>
      </View>
    </TouchableHighlight>
  );
}
