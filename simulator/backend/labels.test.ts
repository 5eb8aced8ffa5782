/*
 * Runs the app's label service against a real instance of this back end. The address has to be set
 * before the configuration and the labels are loaded, in that order.
 */
import { registerServices } from '../../test/services';
import { initialise as loadConfiguration } from '../../src/foundation/documents/ConfigService';
import { addresses } from '../../src/foundation/addresses';
import { getAccessibilityLabel, getLabel } from '../../src/labels/getLabel';
import { initialise } from '../../src/labels/LabelService';
import { startBackend } from './server';

test('a German device gets the texts that the app itself lacks, in German', async () => {
  const backend = await startBackend();
  addresses.mockServer = backend.origin;
  registerServices({ territory: 'DE' });
  await loadConfiguration();
  await initialise();
  // The lookups below come after the close, so they show what initialise has loaded and not a
  // fresh answer.
  backend.close();
  expect(getLabel('iap.purchase_fail_message', { errorCode: 503 })).toBe('Versuche es später erneut. (Fehlercode 503)');
  expect(getLabel('personalisation.becauseYouWatched.title', { value: 'Nachtzug' })).toMatch(/Nachtzug gesehen/);
  expect(getAccessibilityLabel('navigation.back.accessibility')).toBe('Zurück');
});
