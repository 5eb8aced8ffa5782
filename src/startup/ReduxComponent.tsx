import { type ComponentType, useEffect } from 'react';
import { Provider } from 'react-redux';
import { AppConfig } from '../foundation/AppConfig';
import { getStore, useAppSelector } from '../state/store';
import { initialise } from './StartupService';

/** A registered screen with the application state around it. */
export const ReduxComponent =
  <Props extends object>(Screen: ComponentType<Props>): ComponentType<Props> =>
  (props) => (
    <Provider store={getStore()}>
      <Screen {...props} />
    </Provider>
  );

/** In debug builds, where the host can draw a screen anew with nothing started, it starts the app and waits for it. */
function StartedScreen<Props extends object>({ Screen, props }: { Screen: ComponentType<Props>; props: Props }) {
  const isInitialised = useAppSelector((state) => state.startupServiceStatus.initialised);
  useEffect(() => {
    const { initialised, initialising } = getStore().getState().startupServiceStatus;
    if (!initialised && !initialising) void initialise();
  }, [props]);
  return isInitialised ? <Screen {...props} /> : null;
}

export function ReloadableReduxComponent<Props extends object>(
  Screen: ComponentType<Props>,
  forceReduxComponent = false,
) {
  if (forceReduxComponent || !AppConfig.isDebugEnv) return ReduxComponent(Screen);
  return ReduxComponent<Props>((props) => <StartedScreen Screen={Screen} props={props} />);
}
