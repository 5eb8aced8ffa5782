import { applyMiddleware, combineReducers, compose, legacy_createStore, type Reducer, type StoreEnhancer } from 'redux';
import { thunk } from 'redux-thunk';
import { appleStore } from './appleStore';
import { featureToggles } from './featureToggles';
import { startupServiceStatus } from './startupServiceStatus';

/** What every store has, whatever the app adds. */
export const getFoundationSlices = () => ({ featureToggles, startupServiceStatus, appleStore });

type Options = {
  /** Puts the enhancer that runs asynchronous actions together with others. */
  customCompose?: (...enhancers: StoreEnhancer[]) => StoreEnhancer;
  initialState?: object;
  /** The app's slices, by name. One with the name of a slice above takes its place. */
  reducers?: Readonly<Record<string, unknown>>;
};

/** Makes a store and holds it. */
export class ReduxStoreService<Store> {
  readonly getStore: () => Store;

  constructor({ customCompose = compose, initialState = {}, reducers = {} }: Options = {}) {
    const reduce = combineReducers({ ...getFoundationSlices(), ...reducers } as Record<string, Reducer>);
    const store = legacy_createStore(reduce, initialState, customCompose(applyMiddleware(thunk))) as Store;
    this.getStore = () => store;
  }
}
