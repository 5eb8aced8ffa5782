/*
 * Checks on the store that a wrapped setter takes effect synchronously and still returns something
 * to await.
 */
import { getStore } from '../../state/store';
import { SignUpActions } from './SignUpActions';

test('an answer is in the state at once, and its caller can wait for it', async () => {
  const store = getStore();
  const stored = store.dispatch(SignUpActions.setAddress({ postcode: 'N1 9GU', houseNumber: '7' }));
  expect(store.getState().signUp).toMatchObject({ postcode: 'N1 9GU', houseNumber: '7' });
  expect(await stored).toBeUndefined();
  // Unlike the setters, this one returns nothing to wait for.
  expect(store.dispatch(SignUpActions.clearSignUpData())).toBeUndefined();
  expect(store.getState().signUp.postcode).toBe('');
});
