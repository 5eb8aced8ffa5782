import { Image, TouchableHighlight, View } from 'react-native';
import { Colors } from './Colors';
import { isIOS } from '../host/platform';
import { FONT_REGULAR } from './fonts';
import { identified } from './identified';
import { Images } from './Images';
import { createStyles } from './styles';
import { ZelText } from './ZelText';

type Props = { onPress?: () => void; title?: string };

const getStyles = createStyles(({ isIOS }) => ({
  back: { flex: 1, justifyContent: 'center' },
  icon: { width: 20, height: 20, resizeMode: 'contain' },
  text: { color: Colors.WHITE, fontFamily: FONT_REGULAR, fontSize: 15 },
  item: { justifyContent: 'center', paddingRight: isIOS ? 10 : 25 },
}));

export function BackButton({ onPress, title }: Props) {
  const styles = getStyles();
  return (
    <TouchableHighlight
      style={styles.back}
      underlayColor={Colors.TRANSPARENT}
      hitSlop={14}
      onPress={() => onPress?.()}
      accessibilityRole="button"
      {...identified('back_button')}
    >
      <View>
        <Image source={isIOS() ? Images.icon.ios.back.white : Images.icon.android.back.white} style={styles.icon} />
        {title && <ZelText style={styles.text}>{title}</ZelText>}
      </View>
    </TouchableHighlight>
  );
}

export function NavigationItem({ onPress, title }: Props) {
  const styles = getStyles();
  return (
    <TouchableHighlight
      style={styles.item}
      underlayColor={Colors.TRANSPARENT}
      hitSlop={14}
      onPress={() => onPress?.()}
      accessibilityRole="button"
    >
      <ZelText style={styles.text}>{title}</ZelText>
    </TouchableHighlight>
  );
}
