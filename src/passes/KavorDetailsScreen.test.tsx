import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text, View } from 'react-native';
import { InAppPurchaseContext, type PurchaseState } from '../commerce/appStore/InAppPurchaseContext';
import { KAVOR_ID } from '../commerce/PassConstants';
import { Root } from '../entry/Root';
import { labelState } from '../labels/getLabel';
import { type CategoryPromotionRecord, fetchPromotionsSuccess } from '../state/promotions';
import { getStore, resetStore } from '../state/store';
import { setPurchasedProducts } from '../state/storeKit';
import { KavorDetailsScreen } from './KavorDetailsScreen';
import { LoadingOverlay } from './LoadingOverlay';

jest.useFakeTimers();

const Stack = createNativeStackNavigator();
const List = () => <Text>list</Text>;
const pass = { id: 'kavor', productId: KAVOR_ID, category: 'HD', priceData: { formattedPrice: '£5', recurring: true } };
const purchaseProduct = jest.fn();

const Kavor = ({ purchaseState }: { purchaseState: PurchaseState }) => (
  <InAppPurchaseContext value={{ purchaseState, purchaseError: null, purchaseProduct }}>
    <NavigationContainer initialState={{ routes: [{ name: 'Start' }, { name: 'List' }, { name: 'Kavor' }] }}>
      <Stack.Navigator>
        <Stack.Screen name="Start" component={View} />
        <Stack.Screen name="List" component={List} />
        <Stack.Screen name="Kavor" component={KavorDetailsScreen} />
      </Stack.Navigator>
    </NavigationContainer>
  </InAppPurchaseContext>
);
const isOpen = () => screen.queryByText('No Thanks') !== null || screen.queryByText('*No Thanks') !== null;

function offer(passes: object[]) {
  resetStore();
  const category = { category: 'HD', passList: passes } as unknown as CategoryPromotionRecord;
  getStore().dispatch(fetchPromotionsSuccess([category]));
}

test.each<[string, PurchaseState, PurchaseState, string, boolean]>([
  ['stays when the user cancels', 'PURCHASING', 'IDLE', '', true],
  ['stays when another pass was bought', 'PURCHASING', 'PURCHASED', 'other', true],
  ['closes when the add-on was bought', 'PURCHASING', 'PURCHASED', KAVOR_ID, false],
  ['closes when the purchase fails', 'PURCHASING', 'PURCHASE_ERROR', '', false],
  ['stays open after a failure of an earlier purchase', 'PURCHASE_ERROR', 'PURCHASE_ERROR', '', true],
])('%s', (_, before, after, bought, staysOpen) => {
  offer([pass]);
  render(<Kavor purchaseState={before} />, { wrapper: Root });
  expect(isOpen()).toBe(true);
  // While it is being paid for, a veil lies over the page, and nobody leaves it.
  expect(screen.UNSAFE_getByType(LoadingOverlay).props).toMatchObject({ show: before === 'PURCHASING' });
  expect(screen.UNSAFE_queryAllByProps({ preventNativeDismiss: true }).length > 0).toBe(before === 'PURCHASING');
  fireEvent.press(screen.getAllByTestId('start_trial_button')[0]!);
  expect(purchaseProduct).toHaveBeenLastCalledWith(pass);
  if (bought) act(() => void getStore().dispatch(setPurchasedProducts(bought)));
  screen.rerender(<Kavor purchaseState={after} />);
  expect(isOpen()).toBe(staysOpen);
});

test('quick taps after the purchase buy nothing more, and lead back by one page', () => {
  offer([pass]);
  purchaseProduct.mockClear();
  render(<Kavor purchaseState="IDLE" />, { wrapper: Root });
  act(() => void getStore().dispatch(setPurchasedProducts(KAVOR_ID)));
  const { onPress } = screen.UNSAFE_getAllByProps({ testID: 'start_trial_button' })[0]!.props as {
    onPress: () => void;
  };
  for (const tap of [onPress, onPress]) act(tap);
  expect(purchaseProduct).not.toHaveBeenCalled();
  screen.getByText('list');
});

test.each([
  [7, 1],
  [0, 0],
])('a trial of %i days beside its months is told in %i lines', (introductoryDuration, lines) => {
  const introductoryPriceInfo = { isFreeTrial: true, introductoryDuration, price: 0 };
  offer([{ ...pass, priceData: { ...pass.priceData, introductoryPriceInfo } }]);
  render(<Kavor purchaseState="IDLE" />, { wrapper: Root });
  expect(screen.queryAllByText(/day free trial/)).toHaveLength(lines);
});

test('a country without texts of its own for it has a way out in words, and no link to nowhere', () => {
  labelState.fallbackLabels = { 'rate_app.rate.no_thanks': 'Nein, danke' };
  offer([pass]);
  render(<Kavor purchaseState="IDLE" />, { wrapper: Root });
  expect(screen.getByText(/Nein, danke/)).toBeOnTheScreen();
  expect(screen.queryByRole('link')).toBeNull();
  delete labelState.fallbackLabels;
});

test('has nothing to show without an offer', () => {
  offer([]);
  render(<Kavor purchaseState="IDLE" />, { wrapper: Root });
  screen.getByText('list');
});
