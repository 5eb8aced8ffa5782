import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { simulateDevice } from '../../test/device';
import { TestHeadersUtil } from '../foundation/requests/TestHeadersUtil';
import { ChangeHeadersForTestButton } from './ChangeHeadersForTestButton';
import { initialise } from '../startup/StartupService';

const device = simulateDevice();

test('a header needs a name and a value; closing the editor starts the app again with it', async () => {
  await initialise();
  render(<ChangeHeadersForTestButton />);
  const press = (name: string) => fireEvent.press(screen.getByTestId(`request_headers_${name}`));
  const type = (field: string, text: string) =>
    fireEvent.changeText(screen.getByTestId(`request_headers_${field}_input`), text);

  press('open_modal');
  type('name', 'X-Scenario');
  press('add_button');
  expect(TestHeadersUtil.getHeaders()).toEqual({});
  type('value', 'quiet');
  press('add_button');
  expect(TestHeadersUtil.getHeaders()).toEqual({ 'X-Scenario': 'quiet' });

  device.requests.clear();
  press('close_modal');
  expect(screen.queryByTestId('request_headers_name_input')).toBeNull();
  await act(initialise);
  const [request] = device.requests;
  expect(request?.headers).toHaveProperty('x-scenario', 'quiet');
  TestHeadersUtil.removeHeaders();
});
