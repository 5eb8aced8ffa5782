import { CREDENTIAL_FIELDS } from '../../identity/sign-in/SignInServiceConstants';
import type { LabelKey } from '../../labels/getLabel';

/** What a rule compares with: nothing but `true`, a length, a pattern, or another field. */
type RuleValue = true | number | string | Readonly<{ field: string; match: string }>;

export type ValidationRule = Readonly<{
  value: RuleValue;
  /** The label that tells of the failure. */
  code: LabelKey;
  message: string;
  /** A failure that isn't concerns the form as a whole. */
  fieldSpecific: boolean;
}>;
export type ValidationProperty = Readonly<{ type: string; rules: readonly ValidationRule[] }>;

type Field =
  'firstName' | 'lastName' | 'postcode' | 'houseNumber' | 'email' | 'confirmEmail' | 'password' | 'confirmPassword';

const rule = (value: RuleValue, code: LabelKey, fieldSpecific = true): ValidationRule => ({
  value,
  code,
  message: '',
  fieldSpecific,
});
const property = (type: string, ...rules: ValidationRule[]): ValidationProperty => ({ type, rules });
const filled = (field: Field, longest: number) => [
  property('required', rule(true, `${field}.blank`)),
  property('maxlength', rule(longest, `${field}.size.toobig`)),
];

// Letters with the accents of Western and Central Europe, joined and combining.
const LETTERS = String.raw` \'\-\u00C0-\u00D6\u00D8-\u00DE\u00DF-\u00F6\u00F8-\u00FF\u0100-\u017f\u0300\u0301\u0303\u0308`;
const NAME = `^[a-zA-Z${LETTERS}]+$`;
const ADDRESS = `^[a-zA-Z0-9${LETTERS}]+$`;
/** Which part of a name the service looks for in the password. The app looks for the whole name. */
const WORD = String.raw`([\pL\pM\p{Nd}\p{Nl}\p{Pc}[\p{InEnclosedAlphanumerics}&&\p{So}]]{2,})`;

const name = (field: 'firstName' | 'lastName') => [
  ...filled(field, 50),
  property(
    'pattern',
    rule(NAME, `${field}.invalid.characters`),
    rule(String.raw`^[^-\']`, `${field}.invalid.characters.startorend`),
    rule(String.raw`[^-\']$`, `${field}.invalid.characters.startorend`),
  ),
];
const address = (field: 'postcode' | 'houseNumber', longest: number) => [
  ...filled(field, longest),
  property('pattern', rule(ADDRESS, `${field}.invalid.characters`)),
];

/** Whoever chooses one must be able to type it in when signing in. */
const LONGEST_PASSWORD = CREDENTIAL_FIELDS.PASSWORD.default;

const PERSONAL = ['personal', 'contact', 'identification'];
const LOGIN = [...PERSONAL, 'authentication'];

type Description = { validation: ValidationProperty[]; category: string[]; businessrules?: string[] };
const describe = (target: Field | 'terms', { validation, category, businessrules }: Description) => ({
  properties: {
    target,
    type: 'fieldDescription',
    label: { code: `${target}.label`, message: '' },
    ...(target !== 'terms' && { help: { code: `${target}.help`, message: '' } }),
    validation,
    ...(businessrules && { businessrules }),
    category,
  },
});

const fields = [
  describe('firstName', { validation: name('firstName'), category: PERSONAL }),
  describe('lastName', { validation: name('lastName'), category: PERSONAL }),
  describe('postcode', { validation: address('postcode', 10), category: PERSONAL }),
  describe('houseNumber', { validation: address('houseNumber', 35), category: PERSONAL }),
  describe('email', {
    validation: [...filled('email', 100), property('pattern', rule(String.raw`^.+@.+\..+$`, 'email.email.invalid'))],
    businessrules: ['noAutocomplete'],
    category: LOGIN,
  }),
  describe('confirmEmail', {
    validation: [
      ...filled('confirmEmail', 100),
      property('mustmatchcaseinsensitive', rule('email', 'confirmEmail.must.match.email', false)),
    ],
    businessrules: ['noAutocomplete', 'noPaste'],
    category: LOGIN,
  }),
  describe('password', {
    validation: [
      property('required', rule(true, 'password.blank')),
      // The texts write the lengths out. In `labels/tables/signUpRules.json`: `password.requirements`, `password.help`,
      // and `size.toosmall` and `size.toobig` of `password` and `confirmPassword`; in `accountCreation.json`:
      // `signup.pwd.req.length`.
      property('minlength', rule(8, 'password.size.toosmall')),
      property('maxlength', rule(LONGEST_PASSWORD, 'password.size.toobig')),
      property(
        'mustnotcontainmatchedgroup',
        rule({ field: 'firstName', match: WORD }, 'password.contains.firstName'),
        rule({ field: 'lastName', match: WORD }, 'password.contains.lastName'),
        rule({ field: 'email', match: '(.{2,})@' }, 'password.contains.email.localpart'),
      ),
      property(
        'pattern',
        rule('[a-zA-Z]', 'password.must.contain.letter'),
        rule('[0-9]', 'password.must.contain.number'),
        rule(String.raw`^[\!-\%\'-;=\?-~]+$`, 'password.invalid.characters'),
      ),
      property('notpattern', rule('[pP][aA][sS][sS][wW][oO][rR][dD]', 'password.invalid')),
    ],
    businessrules: ['noAutocomplete'],
    category: ['authentication'],
  }),
  describe('confirmPassword', {
    validation: [
      ...filled('confirmPassword', LONGEST_PASSWORD),
      property('mustmatch', rule('password', 'confirmPassword.must.match.password', false)),
    ],
    businessrules: ['noAutocomplete', 'noPaste'],
    category: ['authentication'],
  }),
  describe('terms', {
    validation: [property('mustbeequal', rule(true, 'terms.notequal', false))],
    category: ['legal'],
  }),
];

const SITE = 'https://qortv.example';
const text = (position: string, code: string) => ({ code: `createprofile.${code}`, message: '', position });

/**
 * The identity service's sign-up form, as it stands there: the app checks every answer before it goes on, also where
 * the service can't be asked. The messages are left out; the app shows the labels of the codes.
 */
export const validation = {
  class: ['signup'],
  entities: [
    {
      entities: fields,
      properties: {
        type: 'actionMetadata',
        target: 'createprofile',
        actiontitle: { code: 'createprofile.title', message: '' },
        actionsubmit: { code: 'createprofile.submit', message: '' },
        text: [
          { ...text('header', 'help.header.text'), class: ['hidden-compact'] },
          text('salutation', 'salutation.header.text'),
          text('preamble', 'preamble.loginCredential'),
        ],
      },
    },
  ],
  links: [
    { id: 'signin', rel: ['signin'], href: `${SITE}/signin` },
    { id: 'help', rel: ['help', 'external'], href: `${SITE}/help` },
    { id: 'zeltsandcs', rel: ['zeltsandcs', 'external'], href: `${SITE}/company/terms` },
    { id: 'zelprivacy', rel: ['zelprivacy', 'external'], href: `${SITE}/company/privacy` },
    { id: 'servicetsandcs', rel: ['servicetsandcs', 'external'], href: `${SITE}/terms` },
    { id: 'serviceprivacy', rel: ['serviceprivacy', 'external'], href: `${SITE}/privacy` },
  ],
  actions: [
    {
      name: 'createprofile',
      method: 'POST',
      type: 'application/x-www-form-urlencoded',
      href: `${SITE}/signup/partial/service/international`,
      fields: fields.map(({ properties: { target } }) => ({
        name: target,
        value: null,
        type: /password/i.test(target) ? 'password' : target === 'terms' ? 'checkbox' : 'text',
      })),
    },
  ],
};
