import { getStore } from '../../state/store';
import { type Answers, checkAnswers, type Failures, signUpSteps, tidyAnswers } from './signUpSteps';

const EMAIL = 'ann@gb.example';

test.each<[keyof typeof signUpSteps, Answers, Failures['fields'], Failures['form']]>([
  ['Name', { firstName: '', lastName: '' }, { firstName: 'firstName.blank', lastName: 'lastName.blank' }, ''],
  ['EmailConfirmation', { email: EMAIL, emailConfirmed: 'ANN@gb.example' }, { email: '', emailConfirmed: '' }, ''],
  [
    'EmailConfirmation',
    { email: EMAIL, emailConfirmed: 'bo@gb.example' },
    { email: '', emailConfirmed: '' },
    'confirmEmail.must.match.email',
  ],
  [
    'EmailConfirmation',
    { email: 'ann', emailConfirmed: 'ann' },
    { email: 'email.email.invalid', emailConfirmed: 'email.email.invalid' },
    '',
  ],
  ['Password', { password: 'mcLeod-99' }, { password: 'password.contains.lastName' }, ''],
  // The sign-in would send it as it is typed there.
  ['Password', { password: 'evening’1' }, { password: 'password.invalid.characters' }, ''],
])('%s with %j: %j %s', (name, answers, fields, form) => {
  const stored = { ...getStore().getState().signUp, firstName: 'Ann', lastName: 'Leod', email: EMAIL };
  const step = signUpSteps[name];
  expect(checkAnswers(step, tidyAnswers(step, answers), stored)).toEqual({ fields, form });
});

test('an address that is corrected where it is confirmed is the one that counts', () => {
  const store = getStore();
  const stored = { ...store.getState().signUp, email: 'taken@gb.example', confirmedEmail: true };
  signUpSteps.EmailConfirmation.store({ email: EMAIL, emailConfirmed: EMAIL }, stored).forEach((action) =>
    store.dispatch(action),
  );
  expect(store.getState().signUp.email).toBe(EMAIL);
});
