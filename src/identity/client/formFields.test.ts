/*
 * These tests follow a Siren form from the service's answer to a request body. One hand-made form
 * serves the field and header tests: `buildFormFields` pairs each description with the action's
 * field of the same name, and `extractFormMetadata` reads the texts beside those descriptions. The
 * other tests build small inputs of their own for the error check and for the step from filled-in
 * elements to a body.
 */
import { buildFormFields, buildRequestBody, getFormData } from './formFields';
import { extractFormMetadata, formFailedServerValidation, type SirenEntity } from './sirenUtils';

/**
 * `more` is spread last, so it can add help, options or a value, or replace a default. The label
 * code follows the target: `email` gives `email.label`.
 */
const description = (target: string, more = {}) => ({
  properties: { type: 'fieldDescription', target, label: { code: `${target}.label` }, ...more },
});

const form: SirenEntity = {
  class: ['signup'],
  actions: [
    {
      fields: [
        { name: 'email', type: 'email' },
        { name: 'country', type: 'select' },
        { name: 'captcha', type: 'captcha' },
        { name: 'token', type: 'hidden' },
        { name: 'send', type: 'submit' },
      ],
    },
  ],
  entities: [
    {
      properties: {
        type: 'actionMetadata',
        text: [{ position: 'header', code: 'first' }, { position: 'header', code: 'second' }, { code: 'nowhere' }],
      },
      entities: [
        description('email', { help: { code: 'email.help' } }),
        description('unknown'),
        description('country', { options: ['GB'] }),
        description('captcha'),
        description('token', { value: 7 }),
        description('send'),
      ],
    },
    {
      properties: { type: 'captcha' },
      entities: [{ properties: { type: 'actionMetadata', actionsubmit: { code: 'captcha.reload' } } }],
    },
  ],
};

test("a form's fields stand in the order of their descriptions, each with what its kind needs", () => {
  const captchaData = { links: [{ rel: ['captchaImage'], href: 'https://id.example/image' }] };
  const validateFormField = () => [];
  const fields = buildFormFields({ zelIdForm: form, captchaData, validateFormField });
  // A key is the position among the descriptions, not among the results. `unknown` stands at 1 but
  // the action has no such field, so it drops out and leaves a gap. Submit gets no key.
  expect(fields.map(([type, props]) => [type, props.key])).toEqual([
    ['email', 0],
    ['select', 2],
    ['captcha', 3],
    ['hidden', 4],
    ['submit', undefined],
  ]);
  const [email, country, captcha, hidden, submit] = fields.map(([, props]) => props);
  expect(email).toMatchObject({
    id: 'email',
    label: 'email.label',
    help: 'email.help',
    validation: [],
    validateFormField,
  });
  expect(country).toMatchObject({ values: ['GB'], help: '' });
  // The audio address is empty because `captchaData` links to an image and nothing else. The
  // reload text comes from the metadata nested in the captcha entity, not from the form's own.
  expect(captcha).toMatchObject({
    captchaImageUrl: 'https://id.example/image',
    captchaAudioUrl: '',
    reloadCaptchaLinkText: 'captcha.reload',
  });
  expect(hidden).toMatchObject({ defaultValue: 7 });
  expect(submit).toEqual({ value: 'send.label' });
  expect(buildFormFields({ zelIdForm: {} })).toEqual([]);
});

test('of two texts in one position the later counts', () =>
  expect(extractFormMetadata(form)).toEqual({ header: 'second' }));

test('a form was sent back when it holds an error, be it without a list of others', () => {
  const withErrors = (errors: object) => formFailedServerValidation({ properties: { errors } });
  // A null list counts as no errors, and so does an empty one.
  expect(withErrors({ categoryErrors: [{}], fieldErrors: null })).toBe(true);
  expect(withErrors({ categoryErrors: [], fieldErrors: null })).toBe(false);
});

test('a filled-in form becomes the body of a request', () => {
  const target = [
    { id: 'a', type: 'text', value: 'x' },
    { id: 'terms', type: 'checkbox', checked: true, value: 'on' },
  ];
  // A checkbox gives its `checked` state, so `terms` becomes true and not `on`.
  expect(getFormData({ target })).toEqual({ a: 'x', terms: true });
  const fields = [{ name: 'a' }, { name: 'b' }];
  // The fields decide the names: `c` belongs to no field and is left out, while `b` has no input
  // and stays undefined.
  expect(buildRequestBody(fields, { a: 'x', c: 'y' })).toEqual({ a: 'x', b: undefined });
  expect(buildRequestBody(fields, { a: 'x' }, { captchaData: { id: '7' } })).toMatchObject({ a: 'x', captchaId: '7' });
});
