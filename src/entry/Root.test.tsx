import { render, screen } from '@testing-library/react-native';
import { useContext } from 'react';
import { Text } from 'react-native';
import { ReactReduxContext } from 'react-redux';
import { getStore } from '../state/store';
import { Root } from './Root';

const Screen = () => <Text>{useContext(ReactReduxContext)?.store === getStore() ? 'with the store' : 'without'}</Text>;

test('gives every screen on iOS the application state', () => {
  render(
    <Root>
      <Screen />
    </Root>,
  );
  screen.getByText('with the store');
});
