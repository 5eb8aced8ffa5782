import { ServiceLocatorFactory, ServiceTokens } from './ServiceLocator';

const { HMAC_SIGNATURE, PAYMENT } = ServiceTokens;
const signer = { generateSignature: () => Promise.resolve('') };

test('finds what is registered, and says by name what is not', () => {
  const services = ServiceLocatorFactory();
  services.register(HMAC_SIGNATURE, signer);
  expect(services(HMAC_SIGNATURE)).toBe(signer);
  expect(services.has(HMAC_SIGNATURE)).toBe(true);
  expect(() => services(PAYMENT)).toThrow('Service Symbol(AppleStoreService) is not registered.');
  expect(ServiceLocatorFactory().has(HMAC_SIGNATURE)).toBe(false);
});

test('keeps the first service of a token', () => {
  const services = ServiceLocatorFactory();
  services.register(HMAC_SIGNATURE, signer);
  expect(() => services.register(HMAC_SIGNATURE, { ...signer })).toThrow(
    'Service Symbol(HMACSignatureCommunicatorProxy) is already registered.',
  );
  expect(services(HMAC_SIGNATURE)).toBe(signer);
});

test('lets a token be used again after its service is gone', () => {
  const services = ServiceLocatorFactory();
  services.register(HMAC_SIGNATURE, signer);
  services.reset();
  expect(services.has(HMAC_SIGNATURE)).toBe(false);
  services.register(HMAC_SIGNATURE, signer);
  services.unregister(HMAC_SIGNATURE);
  expect(() => services.unregister(HMAC_SIGNATURE)).toThrow(
    "Service Symbol(HMACSignatureCommunicatorProxy) does not exist, so it can't be unregistered.",
  );
});
