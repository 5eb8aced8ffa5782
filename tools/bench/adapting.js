// The app with one more module: `npm run bench` times the catalogue's adapters with it.
import '../../index';
import { registerCallableModule } from 'react-native';
import { adaptCollections } from '../../src/catalogue/adapters/CollectionsAdapter';
import { pageContext } from '../../src/catalogue/PageContext';

let group;

registerCallableModule('Benchmark', () => ({
  read(text) {
    group = JSON.parse(text);
  },
  adapt() {
    const page = pageContext();
    for (const rail of group.relationships.items.data) adaptCollections(rail, page);
  },
}));
