import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert, View } from 'react-native';
import { nativeModules } from '../../simulator/nativeModules';
import { prepareScreens, wait } from '../../test/screens';
import {
  type InAppPurchase,
  InAppPurchaseContext,
  type PurchaseState,
} from '../commerce/appStore/InAppPurchaseContext';
import { clearAppleAcquiredFlag, setAppleAcquiredFlag } from '../commerce/commerceAccount';
import { Root } from '../entry/Root';
import { PATIENCE } from '../foundation/patience';
import {
  type CategoryPromotionRecord,
  fetchPromotionsError,
  fetchPromotionsLoading,
  fetchPromotionsSuccess,
} from '../state/promotions';
import { signUpSuccess } from '../state/signUpStatus';
import { getStore, resetStore } from '../state/store';
import { fetchStoreKitProductsSuccess, selectProduct, setPurchasedProducts } from '../state/storeKit';
import { LoadingOverlay } from './LoadingOverlay';
import { PassDetailsScreen } from './PassDetailsScreen';
import { describeCard } from './PassSelectionListItem';
import { PassSelectionScreen } from './PassSelectionScreen';

const { callsOf, calls } = prepareScreens();
const purchaseProduct = jest.fn();
const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef<Record<string, undefined>>();

const Selection = (purchase: Partial<InAppPurchase>) => (
  <InAppPurchaseContext value={{ purchaseState: 'IDLE', purchaseError: null, purchaseProduct, ...purchase }}>
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="PassSelection" component={PassSelectionScreen} />
        <Stack.Screen name="PassDetails" component={PassDetailsScreen} />
        <Stack.Screen name="Password" component={View} />
        <Stack.Screen name="Registration" component={View} />
      </Stack.Navigator>
    </NavigationContainer>
  </InAppPurchaseContext>
);

const pass = (productId: string) => ({
  id: productId,
  productId,
  passName: productId,
  category: 'FILM',
  priceData: { introductoryPriceInfo: { price: 0.99, introductoryDuration: 7, isFreeTrial: false } },
});
const films = {
  category: 'FILM',
  sectionNavigation: 'MOVIES',
  promotionName: 'Movies',
  passList: [pass('month'), pass('year')],
} as unknown as CategoryPromotionRecord;

beforeEach(() => {
  resetStore();
  getStore().dispatch(fetchPromotionsSuccess([films]));
  getStore().dispatch(signUpSuccess());
  calls.length = 0;
  purchaseProduct.mockClear();
});
afterEach(async () => {
  jest.restoreAllMocks();
  await clearAppleAcquiredFlag();
});

test.each<[PurchaseState, boolean]>([
  ['PURCHASING', false],
  ['IDLE', true],
  ['DEFERRED', true],
  ['PURCHASE_ERROR', true],
])('during %s, whoever has an account can enter the app without a pass: %p', (purchaseState, can) => {
  render(<Selection purchaseState={purchaseState} />, { wrapper: Root });
  const later = screen.queryByText('Get QOR Membership later');
  expect(later !== null).toBe(can);
  expect(screen.UNSAFE_getByType(LoadingOverlay).props).toEqual({ show: !can });
  if (later) fireEvent.press(later);
  expect(callsOf('onSignInSuccess')).toHaveLength(can ? 1 : 0);
});

/** Until it is known what the user holds. */
const decide = (patience = 1000) => wait(patience);

test('the store’s sheet comes over no other page', async () => {
  render(<Selection />, { wrapper: Root });
  act(() => navigation.navigate('Password'));
  act(() => void getStore().dispatch(selectProduct({ productId: 'year', passName: 'Year' })));
  await decide();
  expect(purchaseProduct).not.toHaveBeenCalled();
  act(() => navigation.goBack());
  // Nor does anybody leave while it is on its way.
  expect(screen.queryByText('Get QOR Membership later')).toBeNull();
  await decide();
  expect(purchaseProduct).toHaveBeenCalledTimes(1);
});

test.each([
  ['nobody can tell', Promise.resolve(true)],
  ['nobody answers', new Promise<never>(() => undefined)],
])('while %s what a new customer holds, only he himself starts the purchase', async (_, answer) => {
  jest.spyOn(nativeModules.RNUserCredentialStorage, 'isSignedIn').mockReturnValue(answer);
  getStore().dispatch(selectProduct({ productId: 'year', passName: 'Year' }));
  render(<Selection />, { wrapper: Root });
  await decide(PATIENCE.chosenPass);
  expect(purchaseProduct).not.toHaveBeenCalled();
  act(() => void getStore().dispatch(selectProduct({ productId: 'year', passName: 'Year' })));
  await decide(PATIENCE.chosenPass);
  expect(purchaseProduct).toHaveBeenCalledTimes(1);
});

test('whoever the service bills goes on into the app, and buys nothing in the store', async () => {
  setAppleAcquiredFlag({ body: { acquiredBy: 'QORTV' } });
  // Its own offers stand in the place of the store's.
  getStore().dispatch(fetchPromotionsSuccess([{ attributes: { businessId: 'pass' } }]));
  getStore().dispatch(selectProduct({ productId: 'year', passName: 'Year' }));
  render(<Selection />, { wrapper: Root });
  await decide();
  expect(callsOf('onSignInSuccess')).toHaveLength(1);
  expect(purchaseProduct).not.toHaveBeenCalled();
});

test('on a phone, the page of a category leads back to be sold what was picked there, once', async () => {
  render(<Selection />, { wrapper: Root });
  const params = { item: describeCard(films, 1), passes: films.passList };
  const open = () =>
    act(() => navigation.reset({ index: 1, routes: [{ name: 'PassSelection' }, { name: 'PassDetails', params }] }));
  open();
  expect(screen.queryByText(/free trial/)).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: /^year,/ }));
  await decide();
  expect(purchaseProduct.mock.calls).toMatchObject([[{ productId: 'year' }]]);
  // A second press still meets the page while it closes.
  act(() => void getStore().dispatch(setPurchasedProducts('year')));
  open();
  fireEvent.press(screen.getByRole('button', { name: /^year,/ }));
  await decide();
  expect(purchaseProduct).toHaveBeenCalledTimes(1);
});

test('whoever has bought a pass goes on by its card, and without one all the same', () => {
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  render(<Selection />, { wrapper: Root });
  screen.getByText('Get QOR Membership later');
  act(() => void getStore().dispatch(setPurchasedProducts('year')));
  expect(screen.queryByText('Get QOR Membership later')).toBeNull();
  fireEvent.press(screen.getByText('Start Watching'));
  act(() => void getStore().dispatch(fetchPromotionsError('The store is down')));
  fireEvent.press(screen.getByText('Get QOR Membership later'));
  expect(callsOf('onSignInSuccess')).toHaveLength(2);
  alert.mockRestore();
});

test('a newcomer goes on without a pass only where none is on sale', () => {
  resetStore();
  render(<Selection />, { wrapper: Root });
  for (const action of [fetchPromotionsLoading(), fetchPromotionsSuccess([films])]) {
    act(() => void getStore().dispatch(action));
    expect(screen.queryByText('Get QOR Membership later')).toBeNull();
  }
  act(() => void getStore().dispatch(fetchPromotionsSuccess([])));
  fireEvent.press(screen.getByText('Get QOR Membership later'));
  expect(navigation.getCurrentRoute()?.params).toMatchObject({ params: { screen: 'Name' } });
});

test('with an account, a pass is bought as soon as it is picked, and only those that the store sells are offered', async () => {
  nativeModules.RNDeviceConstants.isTablet = true;
  getStore().dispatch(fetchStoreKitProductsSuccess({}, ['year']));
  render(<Selection />, { wrapper: Root });
  fireEvent(screen.getByText('Movies'), 'passSelect', describeCard(films, 1), 1);
  expect(screen.queryByText('month')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: /^year,/ }));
  await decide();
  expect(purchaseProduct.mock.calls).toMatchObject([[{ productId: 'year' }]]);
  expect(getStore().getState().storeKit.selectedProduct).toBeNull();
  expect(screen.queryByText('year')).toBeNull();
  nativeModules.RNDeviceConstants.isTablet = false;
});

test('each failure to fetch the passes is told', () => {
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  render(<Selection />, { wrapper: Root });
  act(() => void getStore().dispatch(fetchPromotionsError('first')));
  act(() => void getStore().dispatch(fetchPromotionsSuccess([films])));
  act(() => void getStore().dispatch(fetchPromotionsError('second')));
  expect(alert).toHaveBeenCalledTimes(2);
});

test('without offers, the way leads back, to another try, or into the app', () => {
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  render(<Selection />, { wrapper: Root });
  act(() => navigation.reset({ index: 1, routes: [{ name: 'Password' }, { name: 'PassSelection' }] }));
  act(() => void getStore().dispatch(fetchPromotionsSuccess([])));
  act(() => void getStore().dispatch(fetchPromotionsError('none')));
  screen.getByText('Get QOR Membership later');
  const [tryAgain, ok] = alert.mock.lastCall![2]!;
  let isFetched = false;
  getStore().subscribe(() => (isFetched ||= getStore().getState().promotions.loading));
  act(() => tryAgain!.onPress!());
  expect(isFetched).toBe(true);
  screen.getByText('Get QOR Membership later');
  act(() => ok!.onPress!());
  expect(navigation.getCurrentRoute()!.name).toBe('Password');
});
