/*
 * Renders the form without an error, then with one, and watches what is announced to screen
 * readers.
 */
import { render } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { SignUpForm } from './SignUpForm';

const nothing = () => undefined;

test('a screen reader says what is wrong with the answers as soon as it shows', () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions');
  const form = (validationError: 'email.email.invalid' | '') => (
    <SignUpForm
      title="What's your email?"
      fields={[{ id: 'email', label: 'Email address', value: 'ann', validationError }]}
      handleChange={nothing}
      focusUpdate={nothing}
      onPress={nothing}
      buttonLabel="Next"
      isValidated={validationError !== ''}
      keyboardVerticalOffset={0}
      accessibilityLabels={{ title: 'title', button: 'button', validationText: 'text' }}
    />
  );
  const { rerender, getByTestId } = render(form(''));
  // Guards against an announcement on the first render, while the error is still empty.
  expect(announce).not.toHaveBeenCalled();
  rerender(form('email.email.invalid'));
  // Comparing the whole list of calls also proves that the message, the very text shown, is
  // announced just once.
  expect(announce.mock.calls).toEqual([[getByTestId('text').props.children, { queue: true }]]);
});
