import { AbstractFactoryService, lazySingleton } from './lazySingleton';
import { singleton, singletonFromFactory } from './singleton';

test('gives the instance made last', () => {
  class Client {
    endpoint: string;
    constructor(endpoint: string) {
      this.endpoint = endpoint;
    }
  }
  const service = singleton(Client);
  expect(service.wrapped).toBe(Client);
  expect(service.hasInstance()).toBe(false);
  expect(() => service()).toThrow('not been created');
  const first = service.createInstance('a');
  const second = service.createInstance('b');
  expect(service()).toBe(second);
  expect([first.endpoint, second.endpoint]).toEqual(['a', 'b']);
});

test('a registered factory runs once, when first asked for, and is shared meanwhile', async () => {
  const service = singletonFromFactory(() => 'service');
  const getService = lazySingleton('KEY', service);
  expect(await getService(AbstractFactoryService)).toBeUndefined();

  const factory = jest.fn(() => Promise.resolve().then(() => service.createInstance()));
  AbstractFactoryService().register('KEY', factory);
  const calls = [getService(AbstractFactoryService), getService(AbstractFactoryService)];
  expect(AbstractFactoryService().has('KEY')).toBe(false);
  expect(await Promise.all(calls)).toEqual(['service', 'service']);
  expect(await getService(AbstractFactoryService)).toBe('service');
  expect(factory).toHaveBeenCalledTimes(1);

  AbstractFactoryService().register('KEY', () => Promise.reject(new Error('Broken')));
  await expect(getService(AbstractFactoryService)).rejects.toThrow('Broken');
  expect(await getService(AbstractFactoryService)).toBe('service');

  AbstractFactoryService().register('KEY', () => {
    throw new Error('Broken at once');
  });
  await expect(AbstractFactoryService().create('KEY')).rejects.toThrow('Broken at once');
});
