/*
 * Runs label start-up against simulated services, storage and host, and checks which text wins at
 * each stage. The tests of the first group stop before initialise, where getLabel has only the
 * fallback set or the built-in tables. The later ones mostly go through start, which loads the
 * configuration and then the labels, with or without an answer from the label service. Sets pass
 * from one start to the next through labelState and the stored 'cachedLabels', so both are cleared
 * before each test.
 */
import { registerServices, serve } from '../../test/services';
import { nativeModules, onHostCall } from '../../simulator/nativeModules';
import type { Settings } from '../../simulator/settings';
import { clearStorage } from '../../simulator/storage';
import { AsyncStorageWrapper } from '../foundation/storage/AsyncStorageWrapper';
import { initialise as loadConfiguration } from '../foundation/documents/ConfigService';
import { ServiceLocator } from '../foundation/ServiceLocator';
import { getAccessibilityLabel, getLabel, hasLabel, type LabelKey, labelState } from './getLabel';
import { getFallbackLabels, getLabels, initialise } from './LabelService';

const documents = {
  'config.json': { hexo: { root: 'https://cms.example', version: '/v3', label: { path: '/labels' } } },
  'features.json': { none: false },
  'stylesheet.json': {},
};

/** A start of the app up to the remote labels. Without `remote` there is no answer from the label service. */
async function start(settings: Partial<Settings>, remote?: unknown, features = {}) {
  // The order matters: the services must be registered before the configuration loads, and
  // initialise reads the label address from that configuration.
  registerServices(settings);
  const answers = { ...documents, 'features.json': { none: false, ...features } };
  // Compares with undefined because null is an answer too, which one of the cases below sends.
  const fetch = serve(remote === undefined ? answers : { ...answers, '/labels': remote });
  await loadConfiguration();
  await initialise();
  return fetch;
}

const release = { environment: 'production', build: 'release' } as const;
const debug = { environment: 'stage', build: 'debug' } as const;

beforeEach(() => {
  clearStorage();
  // Assigns into the shared object instead of replacing it, since the label modules hold a
  // reference to this very one.
  Object.assign(labelState, { fallbackLabels: undefined, remoteLabels: undefined, initialised: false });
});

describe('before the remote labels', () => {
  test('gives the built-in texts when nothing has loaded, not even the services', () => {
    registerServices({ ...release, territory: 'IT' });
    // With no services there is no CONFIG, so showsKeys gives false without asking for a feature.
    ServiceLocator.reset();
    // Every plain object inherits 'toString'; the empty result shows that a lookup doesn't take
    // inherited members for labels.
    expect([getLabel('alert.try_again'), getLabel('toString' as LabelKey)]).toEqual(['Riprova', '']);
    expect(getAccessibilityLabel('captcha.ok')).toBe('OK');
  });

  test('gives release builds no text that is marked untranslated', async () => {
    registerServices({ ...release, territory: 'DE' });
    await getFallbackLabels();
    // The table holds '#DE - Create Account'. Until initialise is done, filterPlaceholderLabel
    // drops such a text whole instead of cutting off its mark.
    expect(getLabel('navigation.title')).toBe('');
    // From the default table, which the German one stands on.
    expect(getLabel('search.recent_searches')).toBe('Your Recent Searches');
  });

  test('marks texts in debug builds, and leaves them unfilled', async () => {
    registerServices(debug);
    await getFallbackLabels();
    // The value 'x' has no effect yet, because getLabel fills slots only through the label client,
    // which it asks once the labels are initialised.
    expect(getLabel('personalisation.becauseYouWatched.title', { value: 'x' })).toBe('*Because You Watched %{value}');
    expect(getLabel('search.recent_searches')).toBe('## Missing Label ##');
    expect(getAccessibilityLabel('captcha.ok')).toBe('Missing Accessibility Label for key captcha.ok');
  });

  test('keeps the texts of the start-up alert whatever was stored', async () => {
    registerServices(release);
    // An empty record is still a label set for onlyTexts, so it is used as it is and the built-in
    // set does not step in.
    await AsyncStorageWrapper.setItem('cachedLabels', {});
    await getFallbackLabels();
    expect(getLabel('initialisation.network_error_prompt_title')).toBe('Network Problem');
    // Once a fallback set is loaded, only the keys of the start-up alert may still be looked up in
    // the built-in table; others stay empty.
    expect([getLabel('alert.try_again'), getLabel('toString' as LabelKey)]).toEqual(['', '']);
  });
});

describe('with an answer of the label service', () => {
  test('the remote text wins, and what the remote set lacks comes from the fallback set', async () => {
    await start(release, { 'alert.ok': 'Fine', 'alert.yes': '', generic_error: 'Oh' });
    expect(getLabel('alert.ok')).toBe('Fine');
    expect(getLabel('generic_error')).toBe('Oh');
    // The remote set holds this key with an empty text, which hides the fallback 'Yes'; in a
    // release build getMissingLabel adds nothing.
    expect(getLabel('alert.yes')).toBe('');
    // The number 3 becomes smart_count, which picks the second variant and fills its slot.
    expect(getLabel('in_app_notifications.leaving.leaving_days.v2', 3)).toBe('Episode leaving in 3 days');
    expect(getLabel('mvpd.login.title')).toBe('');
    expect(getAccessibilityLabel('mvpd.login.title')).toBeUndefined();
  });

  test('the merged set serves the next start', async () => {
    await start(release, { 'alert.ok': 'Fine' });
    // Imitates a new run of the app: the sets are gone from memory while storage stays, so 'Fine'
    // can only come from there.
    Object.assign(labelState, { fallbackLabels: undefined, remoteLabels: undefined, initialised: false });
    await start(release);
    expect([getLabel('alert.ok'), getLabel('alert.no')]).toEqual(['Fine', 'No']);
  });

  test('another start in the same run stands on it too', async () => {
    await start(release, { 'alert.ok': 'Fine' });
    // The state is kept this time. As initialised is already true, initialise reads the stored set
    // again instead of relying on the one in memory.
    await start(release);
    expect(getLabel('alert.ok')).toBe('Fine');
  });

  test('a set that is known already is not written again', async () => {
    await start(release, { 'alert.ok': 'Fine' });
    // The spy comes after the first start, so the write of that start is not counted.
    const write = jest.spyOn(AsyncStorageWrapper, 'setItem');
    const written = () => write.mock.calls.filter(([key]) => key === 'cachedLabels').length;
    Object.assign(labelState, { fallbackLabels: undefined, remoteLabels: undefined, initialised: false });
    // The fallback set read from storage already says 'Fine', so no remote text differs and
    // nothing is written.
    await start(release, { 'alert.ok': 'Fine' });
    expect(written()).toBe(0);
    // 'Good' differs from the stored 'Fine', and one differing text is enough to write the whole
    // merged set once.
    await start(release, { 'alert.ok': 'Good' });
    expect(written()).toBe(1);
  });

  test('but not in the mock environment', async () => {
    registerServices({ environment: 'mock' });
    await AsyncStorageWrapper.setItem('cachedLabels', { 'alert.ok': 'Fine' });
    expect(await getFallbackLabels()).toMatchObject({ 'alert.ok': 'OK' });
  });

  // onlyTexts gives undefined for each of these, so loadLabels throws before anything is stored
  // and the fallback set stays in force.
  test.each([
    ['a hotel page', '<h1>Welcome</h1>'],
    ['a list', ['alert.ok']],
    ['null', null],
  ])('%s is no label set, and is not kept', async (_, answer) => {
    await start(release, answer);
    expect(getLabel('alert.ok')).toBe('OK');
    expect(await AsyncStorageWrapper.getItem('cachedLabels')).toBeNull();
  });

  test('without an answer, users get untranslated texts without their mark, and the host and testers with it', async () => {
    await start({ ...release, territory: 'DE' });
    // After '#DE' is cut off, ' - Create Account' remains, and withoutMark removes the blank, the
    // dash and the next blank.
    expect(getLabel('navigation.title')).toBe('Create Account');
    expect(getAccessibilityLabel('password.label.accessibility')).toBe('Password field');
    // getLabels copies the sets without going through withoutMark, so the host gets the mark even
    // in a release build.
    expect(getLabels()['navigation.title']).toBe('#DE - Create Account');
    await start({ ...debug, territory: 'DE' });
    expect(getLabel('navigation.title')).toBe('#DE - Create Account');
  });

  test('debug builds show what is missing', async () => {
    // The empty remote text yields nothing, so getMissingLabel turns to the fallback set and finds
    // 'Yes'. The second key has no text there either and gets the mark.
    await start(debug, { 'alert.yes': '' });
    expect([getLabel('alert.yes'), getLabel('mvpd.login.title')]).toEqual(['Yes', '## Missing Label ##']);
  });
});

test('the mock environment has the texts of the country that its configuration names', async () => {
  registerServices({ environment: 'mock', territory: 'GB' });
  serve({ ...documents, 'config.json': { ...documents['config.json'], territory: 'IT' } });
  // Runs before the configuration is loaded, so this set is still the one for GB. In the mock
  // environment initialise builds the fallback set anew, and the Italian texts then overwrite
  // these.
  await getFallbackLabels();
  await loadConfiguration();
  await initialise();
  expect(getLabel('alert.try_again')).toBe('Riprova');
});

test('asks the stage service only where a tester chose it', async () => {
  const asked = async (settings: Partial<Settings>) => {
    const fetch = await start(settings, {});
    // Relies on the label request being the last fetch of a start.
    return fetch.mock.lastCall?.[0];
  };
  // The preference is on for both runs; a release environment doesn't even read it.
  nativeModules.RNPreferences.setBoolean('UseStageLabels', true);
  expect(await asked(release)).toBe('https://cms.example/v3/labels');
  expect(await asked(debug)).toMatch(/\/adapter-talvo\/v3\/labels$/);
});

test('hands the host the whole set, with its own placeholders and the empty texts', async () => {
  const handedOver: unknown[] = [];
  const stop = onHostCall(({ method, args }) => method === 'saveLabels' && handedOver.push(args[0]));
  await start(release, { 'alert.yes': '', 'x.y': '{DEFAULT_PLACEHOLDER} S{DEFAULT_PLACEHOLDER}' });
  stop();
  // A list of exactly one set: when the labels come in time, there is no second handover. Unlike
  // the rows for Android, the set keeps its empty texts.
  expect(handedOver).toEqual([expect.objectContaining({ 'alert.yes': '', 'alert.ok': 'OK', 'x.y': '%@ S%@' })]);
});

test('texts that come late are shown and handed over all the same', async () => {
  const handedOver: unknown[] = [];
  const stop = onHostCall(({ method, args }) => method === 'saveLabels' && handedOver.push(args[0]));
  registerServices(release);
  serve(documents);
  await loadConfiguration();
  let answer!: (response: Response) => void;
  // Replaced only after the configuration has loaded, so that just the label request is left
  // hanging until answer is called.
  globalThis.fetch = () => new Promise((resolve) => (answer = resolve));
  // The fake clock has to be in place before initialise starts to wait, or advancing it would not
  // end that wait.
  jest.useFakeTimers();
  const started = initialise();
  await jest.advanceTimersByTimeAsync(3000);
  await started;
  expect(getLabel('alert.ok')).toBe('OK');
  // Resolves the request that initialise has stopped waiting for; its late step then hands over
  // the merged set, which makes two handovers in all.
  answer(new Response(JSON.stringify({ 'alert.ok': 'Fine' })));
  await jest.advanceTimersByTimeAsync(100);
  expect(getLabel('alert.ok')).toBe('Fine');
  expect(handedOver).toMatchObject([{ 'alert.ok': 'OK' }, { 'alert.ok': 'Fine' }]);
  jest.useRealTimers();
  stop();
});

test('a host that refuses the set takes no texts from the app', async () => {
  jest.spyOn(nativeModules.RNInitialisation, 'saveLabels').mockRejectedValueOnce(new Error('full'));
  await start(release, {});
  // The flag is set after the handover, so a rejected saveLabels must not end initialise early.
  expect(labelState.initialised).toBe(true);
});

test('shows keys in place of texts, in the host too', async () => {
  await start(debug, {}, { labelKeys: true });
  expect(getLabel('alert.ok')).toBe('alert.ok');
  expect(getLabels()['alert.ok']).toBe('alert.ok');
  // getAccessibilityLabel doesn't ask showsKeys, so a screen reader still speaks the text.
  expect(getAccessibilityLabel('alert.ok')).toBe('OK');
});

test.each<[Settings['territory'], boolean]>([
  ['GB', true],
  ['IE', false],
])('%s has the sentence of its terms in parts: %s', async (territory, isInParts) => {
  await start({ ...release, territory });
  // The legal texts choose their form by whether this key, the link part, has a text. An empty
  // text would count as none.
  expect(hasLabel('signup.terms.optin.text2')).toBe(isInParts);
  expect(hasLabel('signup.terms.optin.text')).toBe(!isInParts);
});
