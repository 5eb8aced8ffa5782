// The least that a React Native app can be: what `npm run bench` compares with.
import { AppRegistry, Text } from 'react-native';

AppRegistry.registerComponent('Bare', () => Text);
