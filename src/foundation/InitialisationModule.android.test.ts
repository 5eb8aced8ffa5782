import { onHostCall } from '../../simulator/nativeModules';
import { InitialisationModule } from './InitialisationModule';

test('leaves the host alone on Android, except for a second start', async () => {
  const called: string[] = [];
  onHostCall(({ method }) => called.push(method));
  await InitialisationModule.saveConfiguration({});
  await InitialisationModule.saveLabels({});
  await InitialisationModule.appTrackingPermission();
  await InitialisationModule.hideSpinner();
  await InitialisationModule.prepareForReinitialise();
  expect(called).toEqual(['prepareForReinitialise']);
});
