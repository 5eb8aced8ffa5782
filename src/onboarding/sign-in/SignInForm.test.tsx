import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SignInForm } from './SignInForm';

test('a password manager fills both fields at the same moment, and the return key signs in', () => {
  const onSignInPressed = jest.fn(() => Promise.resolve());
  render(<SignInForm onSignInPressed={onSignInPressed} />);
  const name = screen.getByTestId('userIdentifier_field');
  fireEvent(name, 'submitEditing');
  act(() => {
    fireEvent.changeText(name, 'ada@gb.example');
    fireEvent.changeText(screen.getByTestId('password_field'), 'television');
  });
  fireEvent(name, 'submitEditing');
  expect(onSignInPressed.mock.calls).toEqual([['ada@gb.example', 'television']]);
});
