/*
 * Renders the button and checks that presses are ignored until it is enabled, and which of several
 * competing styles wins.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FONT_BOLD, FONT_LIGHT } from './fonts';
import { ZelButton } from './ZelButton';

test('is disabled unless it is told otherwise', () => {
  const onPress = jest.fn();
  render(<ZelButton message="Go" onPress={onPress} />);
  expect(screen.getByRole('button')).toBeDisabled();
  fireEvent.press(screen.getByText('Go'));
  expect(onPress).not.toHaveBeenCalled();

  screen.rerender(<ZelButton enabled message="Go" onPress={onPress} />);
  fireEvent.press(screen.getByText('Go'));
  // One call with an empty argument list: the press event is not handed on to the caller.
  expect(onPress.mock.calls).toEqual([[]]);
});

test("the caller's height wins, and its font style over that of its text", () => {
  render(
    <ZelButton message="Go" style={{ height: 30 }} messageStyle={{ fontFamily: FONT_LIGHT }} fontStyle={FONT_BOLD} />,
  );
  // A given height also lifts the minimum of 44, which would otherwise stretch 30 to 44.
  expect(screen.getByRole('button')).toHaveStyle({ height: 30, minHeight: 0 });
  expect(screen.getByText('Go')).toHaveStyle({ fontFamily: FONT_BOLD });
});
