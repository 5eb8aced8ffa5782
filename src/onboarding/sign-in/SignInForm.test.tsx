import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SignInForm } from './SignInForm';

test('a password manager fills both fields at the same moment, and the return key signs in with a tidy name', () => {
  const onSignInPressed = jest.fn(() => Promise.resolve());
  render(<SignInForm onSignInPressed={onSignInPressed} />);
  const name = screen.getByTestId('userIdentifier_field');
  fireEvent(name, 'submitEditing');
  act(() => {
    fireEvent.changeText(name, ' o’neill@gb.example ');
    fireEvent.changeText(screen.getByTestId('password_field'), ' telly’s ');
  });
  fireEvent(name, 'submitEditing');
  expect(onSignInPressed.mock.calls).toEqual([["o'neill@gb.example", ' telly’s ']]);
});
