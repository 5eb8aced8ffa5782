/*
 * Checks the validator against the real rule table, so a change of a limit or a code in that table
 * shows up here. The long table looks at the first broken rule only, the one a user would see; the
 * tests after it look at the whole list and at input that can't be checked.
 */
import { getValidationError, validateFormField, type FormData } from './FormValidationUtil';
import { validation } from './SignUpValidation';

const codes = (formData: FormData) => validateFormField(formData, validation).map(({ code }) => code);
/**
 * Spread after the password in the rows below, so that the password's failures come first and
 * getValidationError returns them.
 */
const ANN = { firstName: 'Ann', lastName: 'Lee', email: 'ann@qor.example' };

// In a row with several fields the code may belong to a later one: with an empty email,
// confirmEmail has nothing to match and passes, so 'email.blank' comes first. Names are sought in
// passwords whatever the case, as "lee" in "sLEEping1", but a name of one letter, like "E", is
// skipped.
test.each<[FormData, string | undefined]>([
  [{ firstName: '' }, 'firstName.blank'],
  [{ firstName: 'a'.repeat(50) }, undefined],
  [{ firstName: 'a'.repeat(51) }, 'firstName.size.toobig'],
  [{ firstName: 'R2' }, 'firstName.invalid.characters'],
  [{ firstName: '-Ann' }, 'firstName.invalid.characters.startorend'],
  [{ lastName: "Lee'" }, 'lastName.invalid.characters.startorend'],
  [{ lastName: 'Zoë' }, undefined],
  [{ lastName: 'Zoe\u0301' }, undefined],
  [{ lastName: 'Lee\u00D7' }, 'lastName.invalid.characters'],
  [{ firstName: '  ' }, undefined],
  [{ postcode: 'SW1A 1AA' }, undefined],
  [{ postcode: '12345678901' }, 'postcode.size.toobig'],
  [{ houseNumber: '1'.repeat(35) }, undefined],
  [{ houseNumber: '1'.repeat(36) }, 'houseNumber.size.toobig'],
  [{ email: 'a@b.c' }, undefined],
  [{ email: 'ann@home' }, 'email.email.invalid'],
  [{ email: 'a@b@c.d' }, undefined],
  [{ confirmEmail: 'ANN@qor.example', email: ANN.email }, undefined],
  [{ confirmEmail: 'bo@qor.example', email: ANN.email }, 'confirmEmail.must.match.email'],
  [{ confirmEmail: 'bo@qor.example', email: '' }, 'email.blank'],
  [{ confirmEmail: 'ann', email: 'ann' }, 'email.email.invalid'],
  [{ password: 'evening1' }, undefined],
  [{ password: 'evenin1' }, 'password.size.toosmall'],
  [{ password: `${'a'.repeat(32)}1` }, 'password.size.toobig'],
  [{ password: 'evenings' }, 'password.must.contain.number'],
  [{ password: '12345678' }, 'password.must.contain.letter'],
  [{ password: 'evening 1' }, 'password.invalid.characters'],
  [{ password: 'evening<1' }, 'password.invalid.characters'],
  [{ password: 'myPassWord1' }, 'password.invalid'],
  [{ password: 'joANNa 12', ...ANN }, 'password.contains.firstName'],
  [{ password: 'evening1', ...ANN, firstName: 'E' }, undefined],
  [{ password: 'sLEEping1', ...ANN }, 'password.contains.lastName'],
  [{ password: '1ann@qor.example', ...ANN, firstName: 'Bo' }, 'password.contains.email.localpart'],
  [{ terms: false }, 'terms.notequal'],
  [{ terms: true }, undefined],
  [{ terms: 'true' }, 'terms.notequal'],
])('%o: %s', (formData, code) => expect(getValidationError(formData, validation).code).toBe(code));

test('tells the failures by field, then in the order of the form; a field that the form lacks has none', () => {
  // Each property of a field adds at most one code, so an empty email gives two, one for being
  // blank and one for its form.
  expect(codes({ email: '', nickname: '', password: 'a b' })).toEqual([
    'email.blank',
    'email.email.invalid',
    'password.size.toosmall',
    'password.must.contain.number',
  ]);
});

test('what can’t be checked counts as kept', () => {
  // A rule throws on undefined, and the catch then drops the whole result, not just this field's
  // part.
  expect(codes({ firstName: undefined as never })).toEqual([]);
  // A table without entities makes the lookup throw, with the same outcome.
  expect(validateFormField({ firstName: '' }, {} as never)).toEqual([]);
});
