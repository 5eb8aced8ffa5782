import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { StyleSheet, type ViewProps } from 'react-native';
import { prepareScreens } from '../../test/screens';
import { PassSelectionList } from './PassSelectionList';

prepareScreens();

const List = (properties: Partial<ComponentProps<typeof PassSelectionList>>) => (
  <PassSelectionList
    passList={[]}
    isLandscape={false}
    screenWidth={390}
    scrollToIndex={-1}
    isLoading={false}
    onPassSelect={jest.fn()}
    onKavorSelect={jest.fn()}
    onBackPress={false}
    {...properties}
  />
);
const isLogoSeen = () => {
  const { style } = screen.getByTestId('logo').parent!.parent!.props as ViewProps;
  return StyleSheet.flatten(style)?.opacity !== 0;
};

test.each([
  ['the device was turned and back', { isLandscape: true }],
  ['the passes were fetched again', { isLoading: true }],
])('the header is whole again over the new list after %s', (_, meanwhile) => {
  render(<List />);
  fireEvent.scroll(screen.UNSAFE_getByProps({ scrollEventThrottle: 10 }), {
    nativeEvent: { contentOffset: { y: 300 } },
  });
  expect(isLogoSeen()).toBe(false);
  screen.rerender(<List {...meanwhile} />);
  screen.rerender(<List />);
  expect(isLogoSeen()).toBe(true);
});
