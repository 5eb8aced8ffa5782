import { getNestedArray, getNestedBoolean, getNestedPropOrNull, keySort } from './objects';

const node = { price: [{ amount: 0 }], metadata: { uuid: 'u', free: false, none: undefined, isNew: 'false' } };

test.each<[string, unknown, unknown]>([
  ['a dotted text', getNestedPropOrNull(node, 'metadata.uuid'), 'u'],
  ['a list of steps, to a zero', getNestedPropOrNull(node, ['price', 0, 'amount']), 0],
  ['a single index', getNestedPropOrNull(['a', 'b'], 1), 'b'],
  ['a present false', getNestedPropOrNull(node, 'metadata.free'), false],
  ['a field without a value', getNestedPropOrNull(node, 'metadata.none'), null],
  ['a missing step', getNestedPropOrNull(node, 'offers.0.price'), null],
  ['what every object inherits', getNestedPropOrNull(node, 'metadata.constructor'), null],
  ['no object', getNestedPropOrNull(null, 'metadata'), null],
  ['a text in place of yes or no', getNestedBoolean(node, 'metadata.isNew'), false],
  ['something else than a list', getNestedArray(node, 'metadata'), []],
])('%s', (_, found, expected) => expect(found).toEqual(expected));

test('keySort reaches the records inside, and leaves lists alone', () => {
  const tree = { b: { d: 1, c: [2, 1] }, a: null };
  expect(JSON.stringify(keySort(tree, true))).toBe('{"a":null,"b":{"c":[2,1],"d":1}}');
  expect(JSON.stringify(keySort(tree))).toBe('{"a":null,"b":{"d":1,"c":[2,1]}}');
});
