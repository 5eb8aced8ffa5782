import { InvalidOperationError } from './errors';

/** The way to a service's one instance, which exists from the first `createInstance` on. */
export type SingletonAccessor<Args extends unknown[], Instance> = {
  (): Instance;
  /** Always makes a new instance, which takes the place of the one before. */
  createInstance: (...args: Args) => Instance;
  hasInstance: () => boolean;
};

export function singletonFromFactory<Args extends unknown[], Instance>(
  create: (...args: Args) => Instance,
): SingletonAccessor<Args, Instance> {
  let held: { instance: Instance } | undefined;
  const accessor = () => {
    if (!held) throw new InvalidOperationError('The service has not been created yet');
    return held.instance;
  };
  return Object.assign(accessor, {
    createInstance(...args: Args) {
      held = { instance: create(...args) };
      return held.instance;
    },
    hasInstance: () => held !== undefined,
  });
}

export function singleton<Args extends unknown[], Instance>(Service: new (...args: Args) => Instance) {
  return Object.assign(
    singletonFromFactory((...args: Args) => new Service(...args)),
    { wrapped: Service },
  );
}
