import { loadSqlite, setHostWriting } from '../../../simulator/libraries/op-sqlite';
import { clearStorage } from '../../../simulator/storage';
import { prepareAdapters } from '../../../test/catalogue';
import { ServiceLocator, ServiceTokens } from '../../foundation/ServiceLocator';
import { RealmDatabaseService } from '../../foundation/storage/database/RealmDatabaseService';
import type { MyTvAssetRecord } from '../../host/records/myTv';
import { arrivingContentAdapter, markAsRead } from './ArrivingContentNotificationService';
import { getLeavingSoonText, isBeforeLastReminder } from './LeavingSoonService';
import { LeavingSoonRealmWrapper } from './LeavingSoonRealmWrapper';

const MINUTE = 60_000;
const NOW = Date.UTC(2030, 0, 15, 12);

/** The minutes before an offer's end at which reminders are due. */
const thresholds = (first: number, second: number, last: number) => ({
  inAppNotifications: {
    minutesRemainingForFirstReminder: first,
    minutesRemainingForSecondReminder: second,
    minutesRemainingForLastReminder: last,
  },
});

const configure = (values: object) =>
  jest
    .spyOn(ServiceLocator(ServiceTokens.CONFIG), 'getValue')
    .mockImplementation((key) => (values as Record<string, unknown>)[key] ?? null);

const at = (instant: number) =>
  jest.spyOn(ServiceLocator(ServiceTokens.TIME), 'getEpochTime').mockReturnValue(instant / 1000);

beforeAll(loadSqlite.bind(null, undefined));
beforeEach(async () => {
  clearStorage();
  await prepareAdapters();
  RealmDatabaseService.initialise();
  configure(thresholds(1440, 120, 30));
  at(NOW);
});
afterEach(() => setHostWriting(false));

describe('leaving soon', () => {
  const endsIn = (minutes: number) => NOW + minutes * MINUTE;
  const reminder = () => RealmDatabaseService.querySingle('LeavingContentNotification')!;
  /** Before the end of the offer. */
  const minutesOfReminder = () => (reminder().offerEndTime - reminder().reminderTime) / MINUTE;
  const keep = (...ends: number[]) =>
    LeavingSoonRealmWrapper.insertNotifications(
      ends.map((minutes) => ({ contentId: `episode-${minutes}`, offerEndTime: endsIn(minutes) })),
    );

  test.each([
    [2000, 1440],
    [600, 1440],
    [120, 120],
    [60, 120],
    [20, 30],
  ])('an episode found %d minutes before its end is due at %d', (minutes, due) => {
    keep(minutes);
    expect(minutesOfReminder()).toBe(due);
  });

  test.each([
    [600, { dismissed: false }, 120],
    [100, { dismissed: false }, 30],
    [30, { dismissed: true }, 30],
  ])('put off %d minutes before the end', (minutes, expected, due) => {
    keep(minutes);
    LeavingSoonRealmWrapper.setReminderForNotification(`episode-${minutes}`);
    expect(reminder()).toMatchObject(expected);
    expect(minutesOfReminder()).toBe(due);
  });

  test('those that are due come by the ends of their offers, without those that were declined', () => {
    keep(2000, 600, 60, 20, 10);
    LeavingSoonRealmWrapper.markNotificationAsDissmissed('episode-20');
    const due = () => LeavingSoonRealmWrapper.getNextNotifications().map(({ contentId }) => contentId);
    expect(due()).toEqual(['episode-10', 'episode-60', 'episode-600']);
    at(endsIn(15));
    expect(due()).toEqual(['episode-60', 'episode-600']);
    LeavingSoonRealmWrapper.cleanOldNotifications();
    expect(RealmDatabaseService.query('LeavingContentNotification')).toHaveLength(4);
  });

  test('the reminders follow the list; one that stays keeps what the user has said', () => {
    keep(600, 700);
    LeavingSoonRealmWrapper.markNotificationAsDissmissed('episode-600');
    LeavingSoonRealmWrapper.insertNotifications([]);
    expect(RealmDatabaseService.query('LeavingContentNotification')).toHaveLength(2);
    LeavingSoonRealmWrapper.insertNotifications([
      { contentId: 'episode-600', offerEndTime: endsIn(900) },
      { contentId: 'without an end', offerEndTime: null },
    ]);
    const [kept, ...others] = RealmDatabaseService.query('LeavingContentNotification');
    expect(kept).toMatchObject({ dismissed: true, offerEndTime: endsIn(900), reminderTime: endsIn(600 - 1440) });
    expect(others).toEqual([]);
    LeavingSoonRealmWrapper.deleteNotifications([]);
    expect(RealmDatabaseService.query('LeavingContentNotification')).toHaveLength(1);
  });

  test('a list without news leaves the file alone, which the host may have locked', () => {
    keep(600);
    setHostWriting(true);
    expect(() => keep(600)).not.toThrow();
    expect(() => keep(700)).toThrow('locked');
  });

  test('what was declined stays so when the list names an episode twice, or for once without its end', () => {
    keep(600);
    LeavingSoonRealmWrapper.markNotificationAsDissmissed('episode-600');
    keep(600, 600);
    LeavingSoonRealmWrapper.insertNotifications([{ contentId: 'episode-600', offerEndTime: null }]);
    expect(RealmDatabaseService.query('LeavingContentNotification')).toMatchObject([{ dismissed: true }]);
  });

  test('what names no episode, or no end that can be read, costs only itself', () => {
    const broken = { contentId: 'text', offerEndTime: String(endsIn(60)) as never };
    LeavingSoonRealmWrapper.insertNotifications([null as never, broken, { contentId: 'a', offerEndTime: endsIn(60) }]);
    for (const wrong of [undefined, null, '', 7] as never[]) {
      LeavingSoonRealmWrapper.setReminderForNotification(wrong);
      LeavingSoonRealmWrapper.markNotificationAsDissmissed(wrong);
      LeavingSoonRealmWrapper.insertNotifications(wrong);
      LeavingSoonRealmWrapper.deleteNotifications(wrong);
      LeavingSoonRealmWrapper.deleteNotifications(['a', wrong]);
    }
    expect(RealmDatabaseService.query('LeavingContentNotification')).toMatchObject([
      { contentId: 'a', dismissed: false },
    ]);
    expect(markAsRead(undefined)).toBeUndefined();
  });

  test.each([
    ['none', {}],
    ['in the wrong order', thresholds(30, 120, 1440)],
  ])('thresholds %s: no reminders', (_, values) => {
    configure(values);
    keep(10);
    expect(RealmDatabaseService.query('LeavingContentNotification')).toEqual([]);
    expect(isBeforeLastReminder({ offerEndTime: endsIn(600) })).toBe(false);
  });

  test.each([
    [1441, null],
    [1440, '1'],
    [0.5, 'today'],
    [-1, null],
  ])('the text %d minutes before the end', (minutes, text) => {
    const shown = getLeavingSoonText({ offerEndTime: endsIn(minutes) });
    expect(shown?.toLowerCase() ?? null).toEqual(text && expect.stringContaining(text));
    expect(getLeavingSoonText({ isAvailable: false, offerEndTime: endsIn(minutes) })).toBeNull();
  });

  test('a reminder can be put off until the last one is due', () => {
    expect([30, 31].map((minutes) => isBeforeLastReminder({ offerEndTime: endsIn(minutes) }))).toEqual([false, true]);
  });
});

describe('new arrivals', () => {
  const episode = (fields: Partial<MyTvAssetRecord>) =>
    ({
      type: 'ASSET/EPISODE',
      providerSeriesId: 'series',
      streamPosition: 0,
      offerStartTime: 100,
      ...fields,
    }) as MyTvAssetRecord;
  const flags = (assets: MyTvAssetRecord[], lastSyncTime: number | null = null) =>
    arrivingContentAdapter(assets, lastSyncTime).map(({ isNewArrival }) => isNewArrival);

  test('an episode is new that came since the last time and was not begun', () => {
    const begun = episode({ streamPosition: 1 });
    const old = episode({ providerSeriesId: 'other', offerStartTime: 10 });
    const film = { ...episode({}), type: 'ASSET/PROGRAMME' };
    expect(flags([episode({})])).toEqual([false]);
    expect(flags([begun, old, film, episode({})], 50)).toEqual([false, false, undefined, true]);
    // Until the user opens one of the series.
    expect(flags([episode({}), old], 200)).toEqual([true, false]);
    expect(markAsRead(episode({ isNewArrival: true })).isNewArrival).toBe(false);
    expect(flags([episode({})], 200)).toEqual([false]);
  });
});
