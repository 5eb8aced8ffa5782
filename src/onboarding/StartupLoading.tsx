import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { TerritoryUtils } from '../foundation/TerritoryUtils';
import { isIOS } from '../host/platform';
import { useAppSelector } from '../state/store';
import { Colors } from '../ui/Colors';
import { rowSpinnerStyle, SpinnerAnimationView, SpinnerConstants } from '../ui/SpinnerAnimationView';
import { createStyles } from '../ui/styles';
import { TEST_ID } from '../ui/testIds';

const getStyles = createStyles((_, backgroundColor: string) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor },
}));

/** The spinner of the start. On iOS it tells when the script and the host have both started. */
export function StartupLoading({ showSignIn }: { showSignIn?: () => void }) {
  const { initialised, nativeInitialised } = useAppSelector((state) => state.startupServiceStatus);
  const isStarted = initialised && nativeInitialised;
  const tell = useEffectEvent(() => showSignIn?.());
  useEffect(() => {
    if (isIOS() && isStarted) tell();
  }, [isStarted]);
  return (
    <View
      style={
        getStyles(TerritoryUtils.select<string>({ DE: Colors.SECONDARY_300, default: Colors.SECONDARY_200 })).screen
      }
    >
      <SpinnerAnimationView
        width={SpinnerConstants.WIDTH.FULL_SCREEN}
        layout={rowSpinnerStyle}
        testId={TEST_ID.ANIMATED_SPINNER}
      />
    </View>
  );
}
