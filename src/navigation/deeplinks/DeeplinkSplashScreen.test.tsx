import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';
import { onHostCall } from '../../../simulator/nativeModules';
import { Root } from '../../entry/Root';
import { addDeeplinkData } from '../../state/deeplink';
import { getStore } from '../../state/store';
import { registerServices } from '../../../test/services';
import { DeeplinkSplashScreen } from './DeeplinkSplashScreen';

jest.useFakeTimers();
const calls: unknown[][] = [];
onHostCall(({ module, method, args }) => module === 'RNDeeplinkSplashCommunicator' && calls.push([method, ...args]));

function open(data: Parameters<typeof addDeeplinkData>[0]) {
  registerServices();
  calls.length = 0;
  getStore().dispatch(addDeeplinkData(data));
  render(<DeeplinkSplashScreen />, { wrapper: Root });
}
const pictureAppears = () => {
  const picture = screen
    .UNSAFE_getAllByType(Image)
    .find(({ props }) => (props as { source?: { uri?: string } }).source?.uri === 'https://a.test/b');
  fireEvent(picture!, 'load');
  act(() => jest.advanceTimersByTime(400));
};

test('playback goes on some seconds after the picture has appeared', () => {
  open({ title: 'Salt and Cedar', backgroundUrl: 'https://a.test/b' });
  act(() => jest.advanceTimersByTime(20_000));
  expect(calls).toEqual([]);
  pictureAppears();
  act(() => jest.advanceTimersByTime(4000));
  expect(calls).toEqual([['onSuccess']]);
  screen.unmount();
  expect(getStore().getState().deeplink.data).toEqual({});
});

test.each(['after', 'before'])('nothing plays when the user cancels %s the picture has appeared', (order) => {
  open({ title: 'Salt and Cedar', backgroundUrl: 'https://a.test/b' });
  if (order === 'after') pictureAppears();
  fireEvent.press(screen.getByTestId('deeplink_x_button'));
  if (order === 'before') pictureAppears();
  act(() => jest.advanceTimersByTime(20_000));
  expect(calls).toEqual([['onCancel', false]]);
});
