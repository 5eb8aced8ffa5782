/*
 * Checks how a font family is picked from a table, and how ZelText cuts, shrinks, styles and
 * labels what it shows.
 */
import { render, screen } from '@testing-library/react-native';
import { BoldFont, FONT_BOLD, FONT_REGULAR, selectFont } from './fonts';
import { ZelText } from './ZelText';

// The territory is IT in each case. An entry that is a plain string is returned as it is, and a
// proposition that the table lacks gives undefined instead of an error.
test.each([
  ['the territory has its own', BoldFont, 'QORTV', 'QORTVText_Bd'],
  ['one serves all territories', { QORTV: 'Plain' }, 'QORTV', 'Plain'],
  ['the proposition has none', BoldFont, 'OTHER', undefined],
])('a font: %s', (_, table, proposition, family) => expect(selectFont(table, proposition, 'IT')).toBe(family));

// Zero means no limit, just like undefined, and a limit beyond the five letters changes nothing.
test.each([
  [3, 'tel'],
  [0, 'telly'],
  [undefined, 'telly'],
  [10, 'telly'],
])('with at most %s characters', (maxCharacters, shown) => {
  render(<ZelText maxCharacters={maxCharacters}>telly</ZelText>);
  expect(screen.getByText(shown)).toBeOnTheScreen();
});

// Both texts are allowed two lines; the one without a space is held to one.
test.each([
  ['Anmelden', 1],
  ['Jetzt anmelden', 2],
])('"%s" shrinks before it is broken: lines %p', (text, lines) => {
  render(
    <ZelText numberOfLines={2} adjustsFontSizeToFit>
      {text}
    </ZelText>,
  );
  expect(screen.getByText(text)).toHaveProp('numberOfLines', lines);
});

test("the caller's font replaces the regular one", () => {
  render(
    <>
      <ZelText>plain</ZelText>
      <ZelText style={{ fontFamily: FONT_BOLD }}>bold</ZelText>
    </>,
  );
  expect(screen.getByText('plain')).toHaveStyle({ fontFamily: FONT_REGULAR });
  expect(screen.getByText('bold')).toHaveStyle({ fontFamily: FONT_BOLD });
});

test('keeps its own accessibility label on iOS', () => {
  render(
    <ZelText testID="title" accessibilityLabel="Title">
      telly
    </ZelText>,
  );
  expect(screen.getByTestId('title')).toHaveProp('accessibilityLabel', 'Title');
});
