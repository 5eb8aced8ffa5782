/*
 * Checks that a ref given to the wrapped component ends at the field itself, whose focus method
 * callers need.
 */
import { render } from '@testing-library/react-native';
import { createRef } from 'react';
import type { TextInput } from 'react-native';
import { ZelTextInput } from './ZelTextInput';

test('a reference reaches the text field, so that it can be focused', () => {
  const field = createRef<TextInput>();
  render(<ZelTextInput ref={field} />);
  expect(field.current).toHaveProperty('focus');
});
