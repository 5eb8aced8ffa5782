import { useSelector } from 'react-redux';
import { compose, type Reducer, type Store, type StoreEnhancer } from 'redux';
import type { ThunkAction, ThunkDispatch } from 'redux-thunk';
import { analytics } from './analytics';
import { app } from './app';
import { assets } from './assets';
import { becauseYouWatched } from './becauseYouWatched';
import { continueWatching } from './continueWatching';
import { deeplink } from './deeplink';
import { downloads } from './downloads';
import { leavingSoon } from './leavingSoon';
import { menu } from './menu';
import { myTv } from './myTv';
import { network } from './network';
import { parentalControl } from './parentalControl';
import { passList } from './passList';
import { personaStore } from './personaStore';
import { pricedBaskets } from './pricedBaskets';
import { products } from './products';
import { promotions } from './promotions';
import { type getFoundationSlices, ReduxStoreService } from './ReduxStoreService';
import { roku } from './roku';
import { screenDimensions } from './screenDimensions';
import { signUp } from './signUp';
import { signUpStatus } from './signUpStatus';
import { storeKit } from './storeKit';
import { userDetails } from './userDetails';
import { userProfile } from './userProfile';

const getSlices = () => ({
  screenDimensions,
  menu,
  myTv,
  continueWatching,
  becauseYouWatched,
  parentalControl,
  leavingSoon,
  roku,
  app,
  network,
  passList,
  personaStore,
  userProfile,
  deeplink,
  downloads,
  signUp,
  analytics,
  promotions,
  products,
  pricedBaskets,
  assets,
  signUpStatus,
  userDetails,
  storeKit,
});
type Slices = ReturnType<typeof getFoundationSlices> & ReturnType<typeof getSlices>;
const RESET = 'store/RESET';
const FORGET_USER = 'store/FORGET_USER';

/** What the user has. It stays while the app starts anew under the same user's eyes. */
const USERS_OWN = [
  'userDetails',
  'userProfile',
  'personaStore',
  'myTv',
  'continueWatching',
  'becauseYouWatched',
  'leavingSoon',
  'downloads',
  'passList',
  // The host's page may still show a basket, which can be ordered at the price that stands there.
  'pricedBaskets',
] as const satisfies readonly (keyof Slices)[];
/** What a new user has typed in and picked. It stays too. His first sign-in needs it: only a sign-out wipes it, by name. */
const OF_NEW_USER = ['signUp', 'signUpStatus', 'storeKit'] as const satisfies readonly (keyof Slices)[];
/** The slices that hold something of the signed-in user, with what is on sale for him. */
const OF_THE_USER = [...USERS_OWN, 'products', 'promotions'] as const satisfies readonly (keyof Slices)[];

export type RootState = { [K in keyof Slices]: ReturnType<Slices[K]> };
/** Every action that the store knows, with its values. */
export type AppAction =
  | { [K in keyof Slices]: NonNullable<Slices[K]['known']> }[keyof Slices]
  | { type: typeof FORGET_USER; keepsOffers?: boolean }
  | { type: typeof RESET; keepsUser: boolean }
  // Changes nothing.
  | { type: '' };
export type AppDispatch = ThunkDispatch<RootState, undefined, AppAction>;
/** An asynchronous action: `dispatch` runs it and gives its result. */
export type Thunk<R = void> = ThunkAction<R, RootState, undefined, AppAction>;

function withResets(reduce: Reducer<RootState, AppAction>): Reducer<RootState, AppAction> {
  return (state, action) => {
    if ((action.type !== RESET && action.type !== FORGET_USER) || !state) return reduce(state, action);
    const initial = reduce(undefined, action);
    const only = (names: readonly (keyof Slices)[], from: RootState) =>
      Object.fromEntries(names.map((name) => [name, from[name]]));
    if (action.type === FORGET_USER) {
      return { ...state, ...only(action.keepsOffers ? USERS_OWN : OF_THE_USER, initial) };
    }
    // The host reports these when they change, and not again for a new run. It keeps its TV boxes, too.
    const { nativeInitialised } = state.startupServiceStatus;
    const { isWidthWide, isHeightTall } = state.screenDimensions;
    return {
      ...initial,
      // The PIN's hash is wiped by name when its user leaves: the count of wrong PINs beside it outlasts him.
      ...(action.keepsUser && only([...USERS_OWN, ...OF_NEW_USER, 'parentalControl'], state)),
      app: state.app,
      roku: state.roku,
      startupServiceStatus: { ...initial.startupServiceStatus, nativeInitialised },
      screenDimensions: { ...initial.screenDimensions, isWidthWide, isHeightTall },
    };
  };
}

const resetting = ((create) => (reduce, initialState) =>
  create(withResets(reduce as never) as never, initialState)) as StoreEnhancer;

type AppStore = Store<RootState, AppAction> & { dispatch: AppDispatch };
let service: ReduxStoreService<AppStore> | undefined;

/** Holds the one store of the process, which is made at first use. */
export const getStoreService = () =>
  (service ??= new ReduxStoreService<AppStore>({
    reducers: getSlices(),
    customCompose: (...enhancers) => compose(...enhancers, resetting),
  }));

export const getStore = () => getStoreService().getStore();

/** Gives the slices their initial state anew. Subscriptions stay, and are told as of any other change. */
export const resetStore = ({ keepsUser = false } = {}) => void getStore().dispatch({ type: RESET, keepsUser });

/** Gives the slices of the signed-in user their initial state. `keepsOffers`: but for what is on sale. */
export const forgetUser = ({ keepsOffers = false } = {}) => ({ type: FORGET_USER, keepsOffers }) as const;

/** Reads the state in a component, and draws it anew when what it read has changed. */
export const useAppSelector = <Selected>(selector: (state: RootState) => Selected): Selected => useSelector(selector);
