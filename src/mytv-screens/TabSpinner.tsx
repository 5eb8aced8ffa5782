import { View, type ViewProps } from 'react-native';
import { SpinnerAnimationView, SpinnerConstants } from '../ui/SpinnerAnimationView';
import { createStyles } from '../ui/styles';

const getStyles = createStyles(() => ({ tab: { flex: 1, alignItems: 'center', justifyContent: 'center' } }));

/** In place of a tab's items while they are loaded. */
export const TabSpinner = ({ onLayout }: Pick<ViewProps, 'onLayout'>) => (
  <View style={getStyles().tab} onLayout={onLayout}>
    <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
  </View>
);
