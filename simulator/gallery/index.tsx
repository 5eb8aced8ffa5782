import { type ComponentType, Suspense, use } from 'react';
import { AppRegistry } from 'react-native';
import { Provider } from 'react-redux';
import { getStore } from '../../src/state/store';
import { onHostCall } from '../nativeModules';
import { device } from './device';
import { kit } from './kit';
import { myTv } from './myTv';
import { navigation } from './navigation';
import { tvProvider } from './tvProvider';
import { onboarding } from './onboarding';
import { passCards } from './passes';

/**
 * What the gallery shows, by name: components and screens, each in its states. The simulator's console lists the
 * entries, and each has an address: device.html?screen=Gallery/Buttons&os=android&territory=DE
 */
export const entries: Record<string, ComponentType> = {
  ...kit,
  ...navigation,
  ...myTv,
  ...passCards,
  ...onboarding,
  ...device,
  ...tvProvider,
};

/** Texts and switches are there once the app has started. */
const isLaunched = new Promise<void>((resolve) => {
  onHostCall(({ method }) => method === 'launchApp' && resolve());
});

function Started({ entry: Entry }: { entry: ComponentType }) {
  use(isLaunched);
  // On Android the app's own screens bring it themselves.
  return (
    <Provider store={getStore()}>
      <Entry />
    </Provider>
  );
}

for (const [name, entry] of Object.entries(entries)) {
  const Shown = () => (
    <Suspense>
      <Started entry={entry} />
    </Suspense>
  );
  AppRegistry.registerComponent(`Gallery/${name}`, () => Shown);
}
