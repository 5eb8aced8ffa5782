import { useEffect, useState } from 'react';
import { Animated, Image, type ImageSourcePropType, TouchableHighlight, useAnimatedValue, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { isAndroid } from '../../host/platform';
import { getLabel } from '../../labels/getLabel';
import type { AppDispatch } from '../../state/store';
import { announce } from '../../ui/announce';
import { Colors } from '../../ui/Colors';
import { Images } from '../../ui/Images';
import { createStyles } from '../../ui/styles';
import { ZelText } from '../../ui/ZelText';
import { UnderlayColor } from '../cells/MyTvCellStyles';
import { confirmDeleteAll, openKidsDownloads, startDeleteMode } from './DownloadsScreenActions';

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

type Props = {
  deleteMode: boolean;
  hasKids: boolean;
  /** What the first answer after opening brings counts as there from the start. */
  isUpToDate?: boolean;
};

/** Its buttons fade away while downloads are being deleted. */
export function DownloadsToolbar({ deleteMode, hasKids, isUpToDate = true }: Props) {
  const dispatch = useDispatch<AppDispatch>();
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
    dispatch(startDeleteMode());
    fade(opacity, 0).start(({ finished }) => finished && setIsHidden(true));
  }

  return (
    <Animated.View style={[getStyles().strip, { opacity }]}>
      {hasKids && takesKidsButton && !isHidden && (
        <ToolbarButton
          icon={Images.icon.universal.kidsLink}
          text={getLabel('downloads.toolbar.kids')}
          onPress={() => dispatch(openKidsDownloads())}
        />
      )}
      {!isHidden && (
        <ToolbarButton
          icon={Images.icon.universal.delete}
          text={getLabel('downloads.toolbar.delete')}
          onPress={onToggleDelete}
          // The host of iOS can't delete all at once.
          onLongPress={isAndroid() ? () => dispatch(confirmDeleteAll()) : undefined}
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
