import { type SingletonAccessor, singleton } from './singleton';

type Factory = () => Promise<unknown>;

/** Factories that run once, when their service is first asked for. */
class AbstractFactory {
  private factories = new Map<string, Factory>();
  private pending = new Map<string, Promise<unknown>>();

  register(key: string, factory: Factory): void {
    this.factories.set(key, factory);
  }

  clear(key: string): void {
    this.factories.delete(key);
  }

  has(key: string): boolean {
    return this.factories.has(key);
  }

  /** Calls made while a creation is under way share it. */
  create(key: string): Promise<unknown> {
    const factory = this.factories.get(key);
    this.factories.delete(key);
    const underWay = this.pending.get(key);
    if (underWay || !factory) return underWay ?? Promise.resolve();
    // "async" also turns an early throw into a rejection.
    const creation = (async () => factory())();
    this.pending.set(key, creation);
    const settled = () => this.pending.delete(key);
    creation.then(settled, settled);
    return creation;
  }
}

export const AbstractFactoryService = singleton(AbstractFactory);
AbstractFactoryService.createInstance();

/** A getter that has the instance made by the factory registered under the key, when there is one. */
export function lazySingleton<Args extends unknown[], Instance>(
  key: string,
  accessor: SingletonAccessor<Args, Instance>,
) {
  return async (factoryService: typeof AbstractFactoryService): Promise<Instance | undefined> => {
    await factoryService().create(key);
    return accessor.hasInstance() ? accessor() : undefined;
  };
}
