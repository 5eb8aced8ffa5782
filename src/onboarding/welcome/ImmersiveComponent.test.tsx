import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { ImmersiveComponent } from './ImmersiveComponent';

jest.useFakeTimers();

const film = () => screen.UNSAFE_queryByType('RNVideoBackgroundView' as never);
const picture = { backgroundVideoUrl: 'film', immersiveFallbackImageUrl: 'https://images.test/still' };

/** Without a configuration, either time is 5 seconds. */
test.each<[string, [at: number, event: string][], gone: number | null]>([
  ['plays in time', [[1000, 'startPlaying']], null],
  [
    'plays in time and stalls later',
    [
      [1000, 'startPlaying'],
      [6000, 'startBuffering'],
    ],
    null,
  ],
  ['says nothing', [], 5000],
  ['only buffers', [[1000, 'startBuffering']], 10_000],
  [
    'buffers, then plays in time',
    [
      [1000, 'startBuffering'],
      [9000, 'startPlaying'],
    ],
    null,
  ],
  [
    'ends',
    [
      [1000, 'startPlaying'],
      [7000, 'videoEnded'],
    ],
    7000,
  ],
])('a film that %s', (_, events, gone) => {
  render(<ImmersiveComponent />);
  screen.rerender(<ImmersiveComponent {...picture} />);
  let lastShown = 0;
  for (let time = 0; time <= 20_000 && film(); time += 500) {
    lastShown = time;
    act(() => jest.advanceTimersByTime(time && 500));
    for (const [at, event] of events) if (at === time && film()) fireEvent(film()!, event);
  }
  expect(film() ? null : lastShown).toBe(gone);
});

test('whoever has asked for less motion gets the still picture', async () => {
  jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled').mockResolvedValueOnce(true);
  render(<ImmersiveComponent {...picture} />);
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(film()).toBeNull();
});
