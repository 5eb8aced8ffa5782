/*
 * Checks when the badge is drawn and how opaque its disc is, with configuration documents served
 * by the test. startWith has to finish before rendering, since the badge reads the switch and the
 * listed colours while it is drawn.
 */
import { render, screen } from '@testing-library/react-native';
import { registerServices, serve } from '../../test/services';
import { initialise } from '../foundation/documents/ConfigService';
import { AgeRatingBadge } from './AgeRatingBadge';

async function startWith(ageRatingBadge: boolean) {
  registerServices({ environment: 'production', build: 'release' });
  serve({
    'config.json': { hexo: { root: 'https://cms.test' } },
    'features.json': { ageRatingBadge },
    'stylesheet.json': { ageRatingBadgeColors: { 18: 'red' } },
  });
  await initialise();
}

// A missing rating stays hidden even with the switch on. For 'pg' the switch matters only where
// the badge is switchable.
test.each([
  ['--', false, true, false],
  ['', false, true, false],
  [null, false, true, false],
  ['pg', false, false, true],
  ['pg', true, false, false],
  ['pg', true, true, true],
])('%p, switchable %p, switch %p: shown %p', async (ageRating, featureSwitchable, isOn, isShown) => {
  await startWith(isOn);
  render(<AgeRatingBadge size={16} fontSize={9} ageRating={ageRating} featureSwitchable={featureSwitchable} />);
  if (isShown) expect(screen.getByText('pg')).toBeOnTheScreen();
  else expect(screen.toJSON()).toBeNull();
});

test('the disc is opaque for a rating that has a colour of its own in the stylesheet document', async () => {
  await startWith(true);
  render(<AgeRatingBadge size={16} fontSize={9} opacity={0.5} ageRating="15" />);
  // The served document lists 18 but not 15, so 15 keeps the 0.5 passed in and 18 gets 1.
  expect(screen.toJSON()).toHaveProperty('children.0.props.style.opacity', 0.5);
  screen.rerender(<AgeRatingBadge size={16} fontSize={9} opacity={0.5} ageRating="18" />);
  expect(screen.toJSON()).toHaveProperty('children.0.props.style.opacity', 1);
});
