/*
 * Runs `validateFormFieldData` over a table of cases. Each row holds a title, the field's value,
 * its rule groups, the values of the form's other fields and the codes expected back, in order.
 */
import type { ValidationRule } from './sirenUtils';
import { validateFormFieldData } from './validateFormFieldData';

const group = (type: string, ...rules: ValidationRule[]) => ({ type, rules });
const rule = (value: unknown, code: string) => ({ value, code });

const required = group('required', rule(true, 'blank'));
const matched = (code: string) => rule({ field: 'email', match: '^([^@]+)@' }, code);

// An empty value passes unless a `required` group is present; then `minlength` 8 reports as well,
// while `maxlength` 8 has nothing to object to. Among several patterns the broken one gives the
// code: `abc` matches `a` and `b` but not a digit, hence `3`. The kind `constructor` is a name
// that plain objects inherit, and it must still count as unknown.
test.each<[string, unknown, ReturnType<typeof group>[], Record<string, unknown>, string[]]>([
  ['an optional field may stay empty', '', [group('pattern', rule('\\d', 'digits'))], {}, []],
  ['a required one breaks every rule', '', [required, group('minlength', rule(8, 'short'))], {}, ['blank', 'short']],
  ['a missing value is an empty one', null, [required, group('maxlength', rule(8, 'long'))], {}, ['blank']],
  ['too long', 'abcd', [group('maxlength', rule(3, 'long'))], {}, ['long']],
  ['not in the list', 'FR', [group('inlist', rule(['GB', 'IE'], 'unknown'))], {}, ['unknown']],
  [
    'a pattern reports its own rule',
    'abc',
    [group('pattern', rule('a', '1'), rule('b', '2'), rule('\\d', '3'))],
    {},
    ['3'],
  ],
  ['a pattern that must not match', 'a b', [group('notpattern', rule('x', '1'), rule('\\s', '2'))], {}, ['2']],
  ['another field is empty', 'a', [group('mustmatch', rule('again', 'differs'))], { again: '' }, []],
  ['another field differs by case', 'a', [group('mustmatch', rule('again', 'differs'))], { again: 'A' }, ['differs']],
  ['where case is free', 'a', [group('mustmatchcaseinsensitive', rule('again', 'differs'))], { again: 'A' }, []],
  ['holds another field', 'ada1', [group('mustnotcontain', rule('name', 'name'))], { name: 'ada' }, ['name']],
  [
    'holds a part of the address, and reports the first rule',
    'ada-lee-1',
    [group('mustnotcontainmatchedgroup', matched('first'), matched('email.localpart'))],
    { email: 'ada-lee@gb.example' },
    ['first'],
  ],
  ['true is not "true"', 'true', [group('mustbeequal', rule(true, 'terms'))], {}, ['terms']],
  ['an unknown kind of rule', 'a', [group('constructor', rule(1, 'x'))], {}, []],
])('%s', (_, value, groups, formData, codes) => expect(validateFormFieldData(value, groups, formData)).toEqual(codes));
