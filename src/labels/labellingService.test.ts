/*
 * Checks how a language is chosen from the service's list, and that only a real list is
 * remembered.
 */
import { supportedLanguagesService } from './labellingService';

const options = { endpoint: 'https://cms.example/languages', device: 'MOBILE', proposition: 'QORTV', platform: 'IOS' };
const languages = [
  { code: 'en', defaultLanguage: true },
  { code: 'it', defaultLanguage: false },
];
const answerWith = (body: unknown) =>
  jest.fn(() => Promise.resolve({ status: 200, headers: {}, body, requestURL: '' }));

test('picks the first preferred language that the service has, else its default', async () => {
  const request = answerWith(languages);
  // Loaded lists are shared by all instances and kept by device, proposition, platform and
  // territory. The two tests use different territories, so neither finds the other's list.
  const service = supportedLanguagesService.createInstance(
    { ...options, territory: 'IT', defaultLanguage: 'de' },
    { request },
  );
  expect(await service.determineLanguage(['fr', 'it'])).toBe('it');
  expect(await service.determineLanguage(['fr'])).toBe('en');
  expect(await service.determineLanguage(null)).toBe('en');
  // Three choices cost one request, as the first list was kept.
  expect(request).toHaveBeenCalledTimes(1);
});

test('asks again after an answer that is no list', async () => {
  const request = answerWith('<h1>Welcome</h1>');
  const service = supportedLanguagesService.createInstance(
    { ...options, territory: 'DE', defaultLanguage: 'de' },
    { request },
  );
  expect(await service.determineLanguage(['fr'])).toBe('de');
  request.mockImplementation(answerWith(languages));
  expect(await service.determineLanguage(['fr'])).toBe('en');
});
