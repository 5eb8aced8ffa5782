/*
 * Follows a picture from its placeholder through loading and fading in to the call of
 * onImageLoaded. The load event is sent by hand and the fade passes by moving a fake clock, so a
 * test decides how far a picture gets. Other tests cover what counts as an image address, the
 * gradient over the picture and the size that is looked up when the style leaves a side open.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Image, Text } from 'react-native';
import { ImageWithPlaceholder } from './ImageWithPlaceholder';

jest.useFakeTimers();

const PLACEHOLDER = { uri: 'placeholder_16_9' };
const onImageLoaded = jest.fn();
const getSize = jest.spyOn(Image, 'getSize');
beforeEach(() => {
  onImageLoaded.mockReset();
  getSize.mockReset();
});

/**
 * The given props come last, so a test can replace any default. The text stands for what is drawn
 * over the picture.
 */
const Picture = (props: Partial<ComponentProps<typeof ImageWithPlaceholder>>) => (
  <ImageWithPlaceholder
    source={{ uri: 'https://images.test/one' }}
    placeholderImage={PLACEHOLDER}
    style={{ width: 160, height: 90 }}
    onImageLoaded={onImageLoaded}
    accessibilityLabel="picture"
    testID="picture"
    {...props}
  >
    <Text>12</Text>
  </ImageWithPlaceholder>
);
/**
 * Found by its label, which the placeholder doesn't carry: this fails if no image is rendered.
 */
const load = () => fireEvent(screen.getByLabelText('picture'), 'load');
/**
 * Long enough for the whole fade; act has the state it changes rendered before the test goes on.
 */
const fade = () => act(() => jest.advanceTimersByTime(300));

test('shows the placeholder until the image is loaded and faded in', () => {
  render(<Picture />);
  expect(screen.queryByTestId('picture_placeholder')).toBeOnTheScreen();
  const text = screen.getByText('12');

  load();
  expect(screen.queryByTestId('picture_placeholder')).toBeOnTheScreen();
  // The very same element: loading must not mount the children anew.
  expect(screen.getByText('12')).toBe(text);
  expect(onImageLoaded).not.toHaveBeenCalled();

  fade();
  expect(screen.queryByTestId('picture_placeholder')).not.toBeOnTheScreen();
  expect(screen.getByText('12')).toBeOnTheScreen();
  expect(onImageLoaded).toHaveBeenCalledTimes(1);
});

test('what is drawn over the picture stands inside a placeholder that has its own place, until the picture is there', () => {
  const placeholderStyle = { position: 'absolute', left: 8 } as const;
  const parentOfText = () => screen.getByText('12').parent!.parent!;
  render(<Picture placeholderStyle={placeholderStyle} />);
  expect(parentOfText()).toHaveStyle(placeholderStyle);
  load();
  // The text has moved into the picture's own box with the load event, before any fade.
  expect(parentOfText()).toHaveStyle({ width: 160, height: 90 });
});

test('without a placeholder, what is drawn over the picture waits for one that fades in', () => {
  render(<Picture coloredPlaceHolder />);
  expect(screen.queryByText('12')).toBeNull();
  load();
  screen.getByText('12');
  screen.unmount();
  render(<Picture coloredPlaceHolder animated={false} />);
  // With no fade to wait for, the text is there before any load event.
  screen.getByText('12');
});

// Without a line of its own the gradient starts 67% of the way down. In the second case a start at
// x 0.25 is a quarter of the width, hence 25.00%.
test.each([
  ['down to the lower edge', {}, '180deg, black 67.00%, white 100.00%'],
  [
    'from left to right',
    { gradientStart: { x: 0.25, y: 0 }, gradientEnd: { x: 1, y: 0 } },
    '90deg, black 25.00%, white 100.00%',
  ],
  [
    'from corner to corner',
    { gradientStart: { x: 0, y: 0 }, gradientEnd: { x: 1, y: 1 } },
    '135deg, black 0.00%, white 100.00%',
  ],
])('the gradient runs %s', (_, line, expected) => {
  render(<Picture addGradient gradientColors={['black', 'white']} {...line} />);
  load();
  expect(JSON.stringify(screen.toJSON())).toContain(`linear-gradient(${expected})`);
});

test('another address brings the placeholder back until that image is there', () => {
  render(<Picture />);
  load();
  fade();
  screen.rerender(<Picture source={{ uri: 'https://images.test/two' }} />);
  expect(screen.queryByTestId('picture_placeholder')).toBeOnTheScreen();

  load();
  // Here the placeholder goes as soon as the second image has loaded, without waiting for the fade
  // as the first one did.
  expect(screen.queryByTestId('picture_placeholder')).not.toBeOnTheScreen();
  fade();
  expect(onImageLoaded).toHaveBeenCalledTimes(2);
});

test('calls nobody for an image that was replaced or removed while it faded in', () => {
  render(<Picture />);
  load();
  // The first image is replaced in mid-fade, so the time that passes next must not report it.
  screen.rerender(<Picture source={{ uri: 'https://images.test/two' }} />);
  fade();
  load();
  screen.unmount();
  fade();
  expect(onImageLoaded).not.toHaveBeenCalled();
});

test.each([
  ['no address', {}],
  ['an empty address', { uri: '' }],
  ['the name of a host image', { uri: 'menu_logo' }],
])('%s shows only the placeholder', (_, source) => {
  render(<Picture source={source} />);
  expect(screen.queryByTestId('picture_placeholder')).toBeOnTheScreen();
  expect(screen.queryByLabelText('picture')).not.toBeOnTheScreen();
});

test("takes the missing side from the image's proportions", () => {
  // Answers at once, so the proportions are known without waiting: 320 by 180 is 16 to 9, which
  // makes a picture 160 wide 90 high.
  getSize.mockImplementation((_uri, success) => success(320, 180));
  render(<Picture style={{ width: 160 }} />);
  expect(screen.getByTestId('picture')).toHaveStyle({ aspectRatio: 16 / 9 });
});

// Two sides, or one side and a ratio, already settle the box.
test.each([
  { width: 160, height: 90 },
  { width: 160, aspectRatio: 1 },
])('asks for no size with %o', (style) => {
  render(<Picture style={style} />);
  expect(getSize).not.toHaveBeenCalled();
});
