import { simulateDevice } from '../../../test/device';
import { getCurrentEpoch } from '../../foundation/time/DateUtil';
import { initialise } from '../../startup/StartupService';
import { type LiveRow, setAssetData } from '../../state/assets';
import { getStore } from '../../state/store';
import { JSReduxModule } from '../../bridge/JSReduxModule';

const device = simulateDevice();
beforeEach(async () => {
  await initialise();
});

const entries = () => getStore().getState().assets.assets;
const row = (start: number, duration: number): LiveRow => {
  const startTimeEpoch = getCurrentEpoch() + start;
  return { startTimeEpoch, durationInSeconds: duration, endTimeInSeconds: startTimeEpoch + duration };
};

test('brings rows up to date, and fetches those anew among which a programme has ended', async () => {
  const { dispatch } = getStore();
  dispatch(setAssetData({ MOVIES: [row(-87, 300), row(30, 300), {}] }));
  dispatch(setAssetData({ SPORTS: [row(-300, 299)] }));
  dispatch(setAssetData({ NONE: [row(-300, 299)] }));
  await JSReduxModule.performAction('fetchLiveAssets');

  const { MOVIES, SPORTS } = entries();
  expect(MOVIES?.items?.map(({ progress }) => progress)).toEqual([0.29, -0.1, undefined]);
  expect(MOVIES?.items?.[0]?.timeInfoString).toMatch(/ 2 /);
  expect(SPORTS).toMatchObject({ isLoading: true, items: [{ progress: 1 }] });

  await JSReduxModule.performAction('fetchLiveAssets');
  await device.settle();
  expect([...device.requests].filter(({ url }) => url.includes('section=SPORTS'))).toHaveLength(1);
  expect(entries().SPORTS).toMatchObject({ isLoading: false, items: [{ isPlayable: true }, { isPlayable: true }] });
  expect(entries().NONE).toEqual({ isLoading: false, items: [] });
  expect(entries().MOVIES).not.toHaveProperty('isLoading');
});
