/*
 * Covers how a segment is cut out of an answer, how the slice keeps and drops it, and how the
 * state helpers treat late payloads and unknown actions.
 */
import { segmentCleared, segmentLoaded } from '../../state/userProfile';
import { getSegmentFromResponse, segmentationReducer } from './segmentation';
import { createActionWithPayload, createReducer } from './stateHelpers';

// Splitting `seg=x;seg=y` at `seg=` gives an empty string, `x;` and `y`, and the second piece
// counts, semicolon included. An `id` matters only where `cv` is missing or empty.
test.each([
  [{ stuff: { cv: 'a=1;seg=s42' } }, 's42'],
  [{ stuff: { cv: 'seg=x;seg=y' } }, 'x;'],
  [{ stuff: { cv: 'a=1' }, id: 'S7' }, 'default'],
  [{ stuff: { cv: 'seg=' } }, 'default'],
  [{ id: 'S7' }, 'S7'],
  [null, 'default'],
])('the segment of %p is %p', (body, segment) => expect(getSegmentFromResponse({ body })).toBe(segment));

test('a slice of its own keeps the segment until it is cleared', () => {
  const loaded = segmentationReducer(undefined, segmentLoaded('s42'));
  expect(loaded).toEqual({ segment: 's42' });
  expect(segmentationReducer(loaded, segmentCleared())).toEqual({});
});

test('actions can take their payload later; unknown ones leave the state', () => {
  const later = createActionWithPayload<string>('LOADED') as (payload: string) => { type: string };
  expect(later('a')).toEqual({ type: 'LOADED', payload: 'a' });
  const state = {};
  // `toBe` asks for the same object, not an equal copy.
  expect(createReducer({}, {})(state, { type: 'OTHER' })).toBe(state);
});
