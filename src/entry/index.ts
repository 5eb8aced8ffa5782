import type { ComponentType } from 'react';
import { AppRegistry, registerCallableModule } from 'react-native';
import { inBackground } from '../foundation/logObject';
import { withErrorBoundary } from './withErrorBoundary';
import { ignoreKnownWarnings } from './ignoreKnownWarnings';
import { registrations } from './registrations';
import { Root } from './Root';

if (__DEV__) ignoreKnownWarnings();
AppRegistry.setWrapperComponentProvider(() => Root);

/** A failure that reached the host would end the app. */
const logFailures = (moduleName: string, module: object) =>
  Object.fromEntries(
    Object.entries<(...args: unknown[]) => unknown>(module as never).map(([name, method]) => [
      name,
      (...args: unknown[]) => inBackground((async () => method(...args))(), `${moduleName}.${name}`),
    ]),
  );

for (const [name, unit] of Object.entries(registrations)) {
  if ('screen' in unit) {
    // React Native asks again when the host changes a screen's properties. With another component, all would begin anew.
    let Screen: ComponentType<object> | undefined;
    AppRegistry.registerComponent(
      name,
      () => (Screen ??= withErrorBoundary(name, unit.screen() as ComponentType<object>)),
    );
  } else registerCallableModule(name, () => logFailures(name, unit.module()));
}
