import LottieView from 'lottie-react-native';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { OrientationWrapper } from '../host/device';
import { getLabel, labelState } from '../labels/getLabel';
import { Images } from './Images';

export const SpinnerConstants = {
  WIDTH: {
    ROW: 30,
    get FULL_SCREEN() {
      return OrientationWrapper.isTablet() ? 82 : 43;
    },
  },
};

export const rowSpinnerStyle = { marginRight: 10 };

/** The animation lasts 7.92 seconds; at this speed one turn takes 4. */
const SPEED = 1.98;

type Props = { width: number; layout?: StyleProp<ViewStyle>; testId?: string };

/** The device plays it by itself, so that it runs on while the script is busy. */
export function SpinnerAnimationView({ width, layout = rowSpinnerStyle, testId }: Props) {
  // The app's first picture doesn't wait for the texts.
  const name = labelState.initialised ? getLabel('chromecast.loading') : undefined;
  return (
    <View style={layout} accessible={Boolean(name)} accessibilityRole="progressbar" accessibilityLabel={name}>
      <LottieView
        source={Images.spinner}
        autoPlay
        loop
        speed={SPEED}
        resizeMode="cover"
        style={{ width, height: width }}
        testID={testId}
      />
    </View>
  );
}
