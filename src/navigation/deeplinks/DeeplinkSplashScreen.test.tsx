import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';
import { onHostCall } from '../../../simulator/nativeModules';
import { Root } from '../../entry/Root';
import { addDeeplinkData, clearDeeplinkData } from '../../state/deeplink';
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

const link = { title: 'Salt and Cedar', backgroundUrl: 'https://a.test/b' };
const wait = (time: number) => act(() => jest.advanceTimersByTime(time));

test('playback goes on some seconds after the picture has appeared', () => {
  open(link);
  wait(3000);
  pictureAppears();
  wait(3500);
  expect(calls).toEqual([]);
  wait(500);
  expect(calls).toEqual([['onSuccess']]);
  screen.unmount();
  expect(getStore().getState().deeplink.data).toEqual({});
});

test.each<[string, Parameters<typeof addDeeplinkData>[0]]>([
  ['that is late', link],
  ['that the title lacks', { title: 'Salt and Cedar' }],
  ['of nothing', {}],
])('nobody waits longer than that for a picture %s, and playback begins once', (_, data) => {
  getStore().dispatch(clearDeeplinkData());
  registerServices();
  calls.length = 0;
  render(<DeeplinkSplashScreen />, { wrapper: Root });
  wait(20_000);
  expect(calls).toEqual([]);
  act(() => void getStore().dispatch(addDeeplinkData(data)));
  wait(4000);
  expect(calls).toEqual([['onSuccess']]);
  if (data === link) pictureAppears();
  wait(20_000);
  expect(calls).toHaveLength(1);
});

test('while a newer link is looked into, playback waits; when that one is refused, it goes on', () => {
  open(link);
  wait(3000);
  act(() => void getStore().dispatch(clearDeeplinkData()));
  wait(20_000);
  expect(calls).toEqual([]);
  act(() => void getStore().dispatch(addDeeplinkData(link)));
  pictureAppears();
  wait(20_000);
  expect(calls).toEqual([['onSuccess']]);
});

test('a splash screen that closes late leaves the next link’s title alone', () => {
  open(link);
  const next = { title: 'The Long Harvest' };
  act(() => void getStore().dispatch(addDeeplinkData(next)));
  screen.unmount();
  expect(getStore().getState().deeplink.data).toBe(next);
});

test.each(['after', 'before'])('nothing plays when the user cancels %s the picture has appeared', (order) => {
  open(link);
  if (order === 'after') pictureAppears();
  fireEvent.press(screen.getByTestId('deeplink_x_button'));
  if (order === 'before') pictureAppears();
  act(() => jest.advanceTimersByTime(20_000));
  expect(calls).toEqual([['onCancel', false]]);
});
