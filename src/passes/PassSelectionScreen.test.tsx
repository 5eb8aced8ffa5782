import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { nativeModules } from '../../simulator/nativeModules';
import { prepareScreens } from '../../test/screens';
import {
  type InAppPurchase,
  InAppPurchaseContext,
  type PurchaseState,
} from '../commerce/appStore/InAppPurchaseContext';
import { Root } from '../entry/Root';
import { type CategoryPromotionRecord, fetchPromotionsError, fetchPromotionsSuccess } from '../state/promotions';
import { signUpSuccess } from '../state/signUpStatus';
import { getStore, resetStore } from '../state/store';
import { fetchStoreKitProductsSuccess } from '../state/storeKit';
import { PassSelectionScreen } from './PassSelectionScreen';

const { callsOf, calls } = prepareScreens();
const purchaseProduct = jest.fn();
const Stack = createNativeStackNavigator();

const Selection = (purchase: Partial<InAppPurchase>) => (
  <InAppPurchaseContext value={{ purchaseState: 'IDLE', purchaseError: null, purchaseProduct, ...purchase }}>
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="PassSelection" component={PassSelectionScreen} />
      </Stack.Navigator>
    </NavigationContainer>
  </InAppPurchaseContext>
);

const pass = (productId: string) => ({
  id: productId,
  productId,
  passName: productId,
  category: 'FILM',
  priceData: {},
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

test.each<[PurchaseState, unknown, boolean]>([
  ['PURCHASING', null, false],
  ['IDLE', null, false],
  ['DEFERRED', null, true],
  ['PURCHASE_ERROR', 'failed', true],
  ['PURCHASING', 'failed before', true],
])('during %s, with the failure %p, the app can be entered without a pass: %p', (purchaseState, purchaseError, can) => {
  render(<Selection purchaseState={purchaseState} purchaseError={purchaseError} />, { wrapper: Root });
  const later = screen.queryByText('Get QOR Membership later');
  expect(later !== null).toBe(can);
  if (later) fireEvent.press(later);
  expect(callsOf('onSignInSuccess')).toHaveLength(can ? 1 : 0);
});

test('with an account, a pass is bought as soon as it is picked, and only those that the store sells are offered', () => {
  nativeModules.RNDeviceConstants.isTablet = true;
  getStore().dispatch(fetchStoreKitProductsSuccess({}, ['year']));
  render(<Selection />, { wrapper: Root });
  fireEvent(screen.UNSAFE_getByProps({ promotion: films }), 'press', films);
  expect(screen.queryByText('month')).toBeNull();
  fireEvent.press(screen.getByTestId('start_trial_button'));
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
