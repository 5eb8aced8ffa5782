// The app with one more module: `npm run bench` counts with it how many cells of the downloads are drawn.
import '../index';
import { createElement } from 'react';
import { registerCallableModule } from 'react-native';
import { Provider } from 'react-redux';
import { create } from 'react-test-renderer';
import { DownloadsCell } from '../src/mytv-screens/downloads/DownloadsCell';
import { DownloadsScreen } from '../src/mytv-screens/downloads/DownloadsScreen';
import { getStore } from '../src/state/store';

let drawn = 0;
const draw = DownloadsCell.type;
DownloadsCell.type = (props) => {
  drawn++;
  return draw(props);
};

registerCallableModule('Benchmark', () => ({
  open() {
    create(createElement(Provider, { store: getStore() }, createElement(DownloadsScreen)));
  },
  drawn: () => drawn,
}));
