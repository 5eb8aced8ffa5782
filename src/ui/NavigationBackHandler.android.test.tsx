import { render } from '@testing-library/react-native';
import { BackHandler, DeviceEventEmitter, Text } from 'react-native';
import { type HostCall, onHostCall } from '../../simulator/nativeModules';
import { NavigationBackHandler } from './NavigationBackHandler';

const calls: HostCall[] = [];
onHostCall((call) => calls.push(call));
const onBackButtonPress = jest.fn();
const pressBack = () => DeviceEventEmitter.emit('hardwareBackPress');
const exitApp = jest.spyOn(BackHandler, 'exitApp').mockReturnValue();

beforeEach(() => {
  calls.length = 0;
  onBackButtonPress.mockClear();
  exitApp.mockClear();
});

test.each([
  ['closes the host screen without a stack', undefined, true],
  ['closes the host screen from the first screen of a stack', 0, true],
  ['leaves the press to the stack on its other screens', 1, false],
])('%s', (_, index, closes) => {
  const navigation = index === undefined ? undefined : { getState: () => ({ index }), isFocused: () => true };
  const { unmount } = render(
    <NavigationBackHandler navigation={navigation} onBackButtonPress={onBackButtonPress}>
      <Text>screen</Text>
    </NavigationBackHandler>,
  );
  pressBack();
  expect(onBackButtonPress).toHaveBeenCalledTimes(1);
  expect(calls.map(({ method }) => method)).toEqual(closes ? ['finishActivity'] : []);
  expect(exitApp).toHaveBeenCalledTimes(closes ? 0 : 1);

  unmount();
  pressBack();
  expect(onBackButtonPress).toHaveBeenCalledTimes(1);
});
