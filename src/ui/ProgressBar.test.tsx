import { render, screen } from '@testing-library/react-native';
import { configureHost } from '../../simulator/nativeModules';
import { ProgressBar } from './ProgressBar';

const draw = (data: React.ComponentProps<typeof ProgressBar>['data']) =>
  render(<ProgressBar data={data} testID="progress" />);

test.each([
  ['nothing is known', null],
  ['less than a minute was watched', { progress: 0.02, durationMinutes: 30 }],
  ['the length is missing', { progress: 0.5 }],
])('is absent while %s', (_, data) => {
  draw(data);
  expect(screen.toJSON()).toBeNull();
});

test.each([
  ['phone', undefined, 4],
  ['tablet', undefined, 6],
  ['tablet', 10, 10],
] as const)('on a %s with the height %p', (device, height, expected) => {
  configureHost({ device });
  draw({ progress: 0.04, durationMinutes: 30, height });
  expect(screen.getByTestId('progress')).toHaveStyle({ height: expected });
  expect(screen.toJSON()).toHaveProperty('children.0.props.style.1', { width: '4%' });
});
