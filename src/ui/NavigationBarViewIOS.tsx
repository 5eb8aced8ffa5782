import { TouchableHighlight, View } from 'react-native';
import { Colors } from './Colors';
import { FONT_BOLD, FONT_REGULAR } from './fonts';
import { createStyles } from './styles';
import { ZelText } from './ZelText';

type Side = 'left' | 'right';
type Props = {
  title?: string;
  leftButtonTitle?: string;
  onLeftButtonPress?: () => void;
  rightButtonTitle?: string;
  onRightButtonPress?: () => void;
  backgroundColor?: string;
};

const WIDTH = 80;
const HEIGHT = 44;
const getStyles = createStyles(() => {
  const button = { position: 'absolute', top: 0, width: WIDTH, height: HEIGHT, justifyContent: 'center' } as const;
  const text = { color: Colors.WHITE, fontFamily: FONT_REGULAR, fontSize: 14 };
  return {
    bar: { height: HEIGHT, justifyContent: 'center' },
    title: {
      marginHorizontal: WIDTH + 8,
      color: Colors.WHITE,
      fontFamily: FONT_BOLD,
      fontSize: 15,
      textAlign: 'center',
    },
    left: { ...button, left: 0, paddingLeft: 15 },
    right: { ...button, right: 0, paddingRight: 15 },
    leftText: { ...text, textAlign: 'left' },
    rightText: { ...text, textAlign: 'right' },
  };
});

function BarButton({ side, title, onPress }: { side: Side; title?: string; onPress?: () => void }) {
  if (!title || !onPress) return null;
  const styles = getStyles();
  return (
    <TouchableHighlight
      style={styles[side]}
      underlayColor={side === 'right' ? Colors.TRANSPARENT : undefined}
      onPress={() => onPress()}
      accessibilityRole="button"
    >
      <ZelText
        numberOfLines={1}
        adjustsFontSizeToFit
        maxFontSizeMultiplier={1.2}
        style={styles[`${side}Text`]}
        testID={`navigation_bar_${side}_button`}
      >
        {title}
      </ZelText>
    </TouchableHighlight>
  );
}

export function NavigationBarViewIOS(props: Props) {
  const styles = getStyles();
  return (
    <View style={[styles.bar, { backgroundColor: props.backgroundColor }]}>
      <BarButton side="left" title={props.leftButtonTitle} onPress={props.onLeftButtonPress} />
      {props.title && (
        <ZelText
          numberOfLines={2}
          adjustsFontSizeToFit
          maxFontSizeMultiplier={1.2}
          accessibilityRole="header"
          style={styles.title}
        >
          {props.title}
        </ZelText>
      )}
      <BarButton side="right" title={props.rightButtonTitle} onPress={props.onRightButtonPress} />
    </View>
  );
}
