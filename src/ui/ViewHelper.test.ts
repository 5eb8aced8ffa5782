/*
 * Records what reaches the simulated host and checks that arguments left out of startScreen arrive
 * there as null, not as a shorter list.
 */
import { type HostCall, onHostCall } from '../../simulator/nativeModules';
import { ViewHelper } from './ViewHelper';

test('the host always gets three values for a screen', () => {
  const calls: HostCall[] = [];
  onHostCall((call) => calls.push(call));
  ViewHelper.startScreen('kidsDownloads');
  ViewHelper.startScreen('pdp', 'MyTvScreen', { id: '1' });
  expect(calls.map(({ args }) => args)).toEqual([
    ['kidsDownloads', null, null],
    ['pdp', 'MyTvScreen', { id: '1' }],
  ]);
});
