import { mergePPT } from './mergePPT';

const sizes = { DE: { w: 125 }, default: { w: 100, h: 30 } };

test.each([
  ['takes the default for all', { default: { endpoint: 'a' } }, { endpoint: 'a' }],
  ['takes the territory before the default', sizes, { w: 125, h: 30 }],
  ['leaves other territories out', { GB: { w: 1 }, default: { h: null } }, { h: null }],
  ['takes the deeper of two values', { PROV: { a: 1, DE: { a: 2 } }, DE: { a: 3 } }, { a: 2 }],
  ['takes the first of equals', { DE: { a: 3 }, PROV: { a: 1 } }, { a: 3 }],
  ['counts a list as a branch', { default: { a: ['x'] } }, {}],
  ['gives an empty record for no tree', undefined, {}],
])('%s', (_, tree, expected) => expect(mergePPT('PROV', 'PROP', 'DE', tree)).toEqual(expected));
