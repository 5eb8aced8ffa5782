import { simulateDevice } from '../../test/device';
import { initialise } from '../startup/StartupService';
import { selectKidsMenu } from '../state/menu';
import { getStore } from '../state/store';
import { selectSettingsItem } from './MenuActions';

const device = simulateDevice();

test('the host gets the colours, help on the website, and a closed drawer under My TV unless that shows kids', async () => {
  await initialise();
  const [[colours]] = device.callsOf('RNMenuCommunicator.onMenuColorsLoaded') as [[object]];
  expect(colours).toMatchObject({ Home: null, Movies: null });

  const { settings } = getStore().getState().menu;
  expect(settings?.myaccount.items?.[0]).toMatchObject({
    type: 'WebPageLink',
    endpoint: expect.stringMatching(/\/help$/) as string,
  });

  const closed = () => device.callsOf('RNMenuCommunicator.closeNavigationMenu').length;
  getStore().dispatch(selectSettingsItem(settings!.mytv));
  expect(closed()).toBe(1);
  getStore().dispatch(selectKidsMenu());
  getStore().dispatch(selectSettingsItem(settings!.mytv));
  expect(closed()).toBe(1);
  expect(device.callsOf('RNMenuCommunicator.onSettingItemSelected')).toHaveLength(2);
});
