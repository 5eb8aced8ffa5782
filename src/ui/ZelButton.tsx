/*
 * Draws a text button: an outer View, a TouchableOpacity that carries the press and the
 * accessibility properties, and a ZelText for the message. In each style array later entries win,
 * so the caller's styles come after the built-in ones.
 */
import {
  type AccessibilityRole,
  type StyleProp,
  StyleSheet,
  type TextProps,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors } from './Colors';
import { AccessibilityComponent } from './AccessibilityComponent';
import { FONT_REGULAR } from './fonts';
import { createStyles } from './styles';
import { ZelText } from './ZelText';

type Props = {
  message?: string;
  onPress?: () => void;
  enabled?: boolean;
  style?: StyleProp<ViewStyle>;
  buttonWrapperStyle?: StyleProp<ViewStyle>;
  messageStyle?: StyleProp<TextStyle>;
  /**
   * Applied after messageStyle, so a fontFamily there has no effect: even when this is left out,
   * the regular font replaces it.
   */
  fontStyle?: string;
  /**
   * Can replace the two lines and the shrinking, but a style in it is lost to the one set after
   * it.
   */
  textProps?: TextProps;
  testID?: string;
  accessibilityLabel?: string;
  accessibilityRole?: AccessibilityRole;
};

const getStyles = createStyles(() => ({
  button: { minHeight: 44, paddingHorizontal: 8, paddingVertical: 4, alignItems: 'center', justifyContent: 'center' },
  asGiven: { minHeight: 0 },
  message: { color: Colors.WHITE, fontSize: 16, textAlign: 'center' },
}));

export const ZelButton = AccessibilityComponent(function ZelButtonBase({
  message,
  onPress,
  enabled = false,
  style,
  buttonWrapperStyle,
  messageStyle,
  fontStyle = FONT_REGULAR,
  textProps,
  testID,
  accessibilityLabel,
  accessibilityRole = 'button',
}: Props) {
  const styles = getStyles();
  // The style may be missing or a nested array, so it is flattened before its height is read.
  // Without a height the minimum of 44 stays.
  const { height } = StyleSheet.flatten(style) ?? {};
  return (
    <View style={buttonWrapperStyle}>
      <TouchableOpacity
        disabled={!enabled}
        activeOpacity={0.85}
        // Some are drawn lower than a finger needs.
        hitSlop={6}
        onPress={() => onPress?.()}
        style={[styles.button, height !== undefined && styles.asGiven, style]}
        testID={testID}
        accessibilityLabel={accessibilityLabel}
        accessibilityRole={accessibilityRole}
      >
        {/* Long texts take a second line, then shrink. */}
        <ZelText
          numberOfLines={2}
          adjustsFontSizeToFit
          {...textProps}
          style={[styles.message, messageStyle, { fontFamily: fontStyle }]}
        >
          {message}
        </ZelText>
      </TouchableOpacity>
    </View>
  );
});
