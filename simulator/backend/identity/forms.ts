/*
 * Builds the Siren entities that the identity routes send: the sign-in form, the captcha step and
 * the captcha itself. Each takes the origin of the request, so that its links lead back to the
 * same server. The two forms can be sent again with errors, which is how a refusal reaches the
 * app.
 */
import type { SirenEntity } from '../../../src/identity/client/sirenUtils';

type Errors = NonNullable<SirenEntity['properties']>['errors'];

/**
 * The codes start with the field's name: a password of three characters breaks
 * "password.size.toosmall", as its minimum is 6.
 */
const rules = (name: string, minimum: number, maximum: number) => [
  { type: 'required', rules: [{ value: true, code: `${name}.blank` }] },
  { type: 'minlength', rules: [{ value: minimum, code: `${name}.size.toosmall` }] },
  { type: 'maxlength', rules: [{ value: maximum, code: `${name}.size.toobig` }] },
];

const field = (target: string, minimum: number, maximum: number) => ({
  properties: { type: 'fieldDescription', target, validation: rules(target, minimum, maximum) },
});

/**
 * The fields appear twice: the entities describe their validation, the action says where and as
 * what they are sent.
 */
export const credentialsForm = (origin: string, errors?: Errors): SirenEntity => ({
  class: ['signin'],
  properties: { errors },
  entities: [
    {
      properties: { type: 'actionMetadata', actiontitle: { code: 'signin.title' } },
      entities: [field('userIdentifier', 3, 80), field('password', 6, 40)],
    },
  ],
  actions: [
    {
      name: 'signin',
      href: `${origin}/identity/signin`,
      fields: [
        { name: 'userIdentifier', type: 'text' },
        { name: 'password', type: 'password' },
      ],
    },
  ],
});

/**
 * Two actions with different tasks: the inner one requests a captcha, the outer one sends the
 * answer.
 */
export const securityCheck = (origin: string, errors?: Errors): SirenEntity => ({
  class: ['securitycheck'],
  properties: { errors },
  entities: [
    {
      properties: { type: 'captcha' },
      actions: [{ name: 'request-captcha', href: `${origin}/identity/captcha` }],
    },
  ],
  actions: [
    {
      name: 'securitycheck',
      href: `${origin}/identity/securitycheck`,
      fields: [{ name: 'captchaSessionId', type: 'hidden', value: 'check-1' }],
    },
  ],
});

/**
 * The identifier in the links is all that the image route needs to draw the text.
 */
export const captcha = (origin: string, captchaId: string): SirenEntity => ({
  properties: { captchaId },
  links: ['Image', 'Audio'].map((kind) => ({
    rel: [`captcha${kind}`],
    href: `${origin}/identity/captcha/${captchaId}/${kind.toLowerCase()}`,
  })),
});
