// The app with one more module: `npm run bench` counts with it how many rows of the downloads are drawn.
import '../../index';
import CellRenderer from '@react-native/virtualized-lists/Lists/VirtualizedListCellRenderer';
import { createElement } from 'react';
import { registerCallableModule } from 'react-native';
import { Provider } from 'react-redux';
import { create } from 'react-test-renderer';
import { DownloadsScreen } from '../../src/mytv-screens/downloads/DownloadsScreen';
import { getStore } from '../../src/state/store';

let drawn = 0;
const { render } = CellRenderer.prototype;
/** Around what the app draws in a row, and drawn with it. */
CellRenderer.prototype.render = function () {
  drawn++;
  return render.call(this);
};

registerCallableModule('Benchmark', () => ({
  open() {
    create(createElement(Provider, { store: getStore() }, createElement(DownloadsScreen)));
  },
  drawn: () => drawn,
}));
