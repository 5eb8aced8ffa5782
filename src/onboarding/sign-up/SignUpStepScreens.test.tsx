import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { Provider } from 'react-redux';
import { setEmailAddress } from '../../state/signUp';
import { getStore } from '../../state/store';
import { signUpSuccess } from '../../state/signUpStatus';
import { selectProduct } from '../../state/storeKit';
import { OPENING_MS } from '../../ui/openOnce';
import { NameScreen } from './SignUpStepScreens';

jest.useFakeTimers();
const Stack = createNativeStackNavigator();

const open = () =>
  render(
    <Provider store={getStore()}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Name" component={NameScreen} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );

test('a page takes no second tap of the page before; what is wrong is said each time it is found', () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions');
  open();
  const press = () => fireEvent.press(screen.getByTestId('next_button'));
  press();
  expect(screen.queryByTestId('validation_text')).toBeNull();

  act(() => jest.advanceTimersByTime(OPENING_MS));
  press();
  press();
  const shown = screen.getAllByTestId('validation_text').map(({ props }) => (props as { children: string }).children);
  expect(shown).toHaveLength(2);
  const said = [shown.join(' '), { queue: true }];
  expect(announce.mock.calls).toEqual([said, said]);

  // Whoever types has seen the page.
  fireEvent.changeText(screen.getByTestId('firstNameField'), ' D’Arcy ');
  press();
  expect(screen.getByTestId('firstNameField')).toHaveProp('value', "D'Arcy");
  expect(screen.getAllByTestId('validation_text')).toHaveLength(1);
});

test.each([
  ['goes with whoever leaves the sign-up: the next person would be asked to pay for it', false],
  ['stays once there is an account, which has yet to buy it', true],
])('the chosen pass %s', (_, hasAccount) => {
  const store = getStore();
  open();
  act(() => void store.dispatch(selectProduct({ productId: 'movies', passName: 'Movies' })));
  act(() => void store.dispatch(setEmailAddress('ann@gb.example')));
  if (hasAccount) act(() => void store.dispatch(signUpSuccess()));
  screen.unmount();
  expect(store.getState().storeKit.selectedProduct !== null).toBe(hasAccount);
  // The next person would find what this one has typed.
  expect(store.getState().signUp.email).toBe('');
});
