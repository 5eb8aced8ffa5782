/*
 * Plays the identity service: signing in, up and out, captchas, and the profile and personas of a
 * user. Right credentials lead to a session cookie and an address with a token, by way of a
 * captcha or new terms if the scene asks for them. Later requests send the token in a header, from
 * which forTokens gets the user's address. Sessions live in cookies and tokens, while personas
 * stay in this module's memory.
 */
import { createHash, randomUUID } from 'node:crypto';
import { cookieOf, settingCookies } from '../cookies';
import { signed } from '../ovp/platform';
import { Answer, type BackendRequest, drawing, type Routes } from '../router';
import { addressOf, createAccount, passwordOf, profileOf, tokenOf } from './accounts';
import { captcha, credentialsForm, securityCheck } from './forms';

/** Knows the user on the next visit. */
const SESSION = 'zelSSO';
/** Remembers who has to answer a captcha. */
const CHECK = 'zelCheck';

/**
 * A body that isn't text counts as an empty form, so a caller has to expect each field to be
 * undefined.
 */
const formOf = ({ body }: BackendRequest) =>
  Object.fromEntries(new URLSearchParams(typeof body === 'string' ? body : '')) as Record<string, string | undefined>;

/** The address holds the token, as after a sign-in on a web page. */
const signedInBody = (origin: string, session: string) => ({
  class: ['success'],
  properties: { href: `${origin}/identity/done?access_token=${tokenOf(decodeURIComponent(session))}&scope=all` },
});
/**
 * Signing in also empties the check cookie, since nobody has to answer a captcha any longer.
 */
const signedIn = (origin: string, session: string) =>
  settingCookies(signedInBody(origin, session), { [SESSION]: session, [CHECK]: '' });

/** With the scene "terms" it first has new ones noted, and knows the user when he comes again. */
function admit({ origin, scene }: BackendRequest, session: string) {
  const terms = { class: ['link'], links: [{ id: 'servicetsandcs', href: `${origin}/website/terms` }] };
  // The terms come with the session cookie but without a token. The next request to
  // "/identity/signin/start" finds that cookie and gets the token.
  return scene.has('terms') ? settingCookies(terms, { [SESSION]: session, [CHECK]: '' }) : signedIn(origin, session);
}

/**
 * The text follows from the identifier alone, so the image and the check each work it out and
 * nothing has to be stored. It has five characters from 0 to 9 and A to F.
 */
export const captchaText = (captchaId: string) =>
  createHash('sha256').update(captchaId).digest('hex').slice(0, 5).toUpperCase();

/**
 * The letters stand 42 apart, at 24, 66, 108, 150 and 192, and tilt by turns to the left and to
 * the right.
 */
const captchaImage = (text: string) => `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="80">
  <rect width="240" height="80" fill="#dfe7ea"/><path d="M0 50 Q60 10 120 45 T240 30" fill="none" stroke="#7a8f96"/>
  ${[...text].map((letter, index) => `<text x="${24 + index * 42}" y="${index % 2 ? 58 : 50}" font-size="38" font-family="serif" transform="rotate(${index % 2 ? 9 : -8} ${24 + index * 42} 50)" fill="#23343a">${letter}</text>`).join('')}
</svg>`;

/**
 * A refusal is the form once more, with a code that tells why. The password is compared first, so
 * the scenes for a reset and a captcha show only after right credentials.
 */
function answerCredentials(request: BackendRequest) {
  const { origin, scene } = request;
  const { userIdentifier = '', password } = formOf(request);
  const refuse = (code: string) => new Answer(401, credentialsForm(origin, { categoryErrors: [{ code }] }));
  if (password !== passwordOf(userIdentifier)) return refuse('invalid.credentials');
  if (scene.has('password-reset')) return refuse('password.reset.required');
  const session = encodeURIComponent(userIdentifier.toLowerCase());
  // The user waits in the check cookie and not in the session cookie, or the start route would let
  // him in before he has answered.
  if (scene.has('captcha')) return settingCookies(securityCheck(origin), { [CHECK]: session });
  return admit(request, session);
}

function answerCaptcha(request: BackendRequest) {
  const { captchaId = '', captcha: text = '' } = formOf(request);
  const session = cookieOf(request, CHECK);
  // Without the check cookie nobody is known to be waiting, so signing in begins again.
  if (!session) return credentialsForm(request.origin);
  // Capitals and small letters count the same. A wrong answer leaves the cookie as it is, so the
  // user can try again.
  if (text.toUpperCase() === captchaText(captchaId)) return admit(request, session);
  return new Answer(
    400,
    securityCheck(request.origin, { fieldErrors: [{ code: 'captcha.invalid', target: 'captcha' }] }),
  );
}

/** With the scene "sign-up-captcha" it asks for one until it is answered. */
function signUp(request: BackendRequest) {
  const { origin, scene } = request;
  const { email = '', password = '', captchaId = '', captcha: text = '' } = formOf(request);
  // The form is that of the captcha step, but its class is replaced, which works only because
  // "class" follows the spread.
  const refuse = (target: string, code: string) =>
    new Answer(400, { ...securityCheck(origin, { fieldErrors: [{ target, code }] }), class: ['signup'] });
  // Checked before createAccount, which would otherwise take the address although the captcha was
  // wrong.
  const isHuman = !scene.has('sign-up-captcha') || text.toUpperCase() === captchaText(captchaId);
  if (!isHuman) return refuse('captcha', text ? 'captcha.mismatch' : 'captcha.blank');
  return createAccount(email, password) ? { class: ['success'] } : refuse('email', 'email.taken');
}

/** Answers only whoever sends a sign-in token, with its user's address. */
const forTokens =
  (answer: (address: string, request: BackendRequest) => unknown): Routes[string] =>
  (request) => {
    // Drops one leading word and its space, so "Bearer token-ada" gives "token-ada". A header
    // without such a word stays whole.
    const token = request.headers['x-zelid-token']?.replace(/^\w+ /, '');
    if (!token || request.scene.has('sign-in-expired')) return new Answer(401, { errorCode: 'INVALID_TOKEN' });
    return answer(addressOf(token, request.headers['x-zelott-territory']), request);
  };

/**
 * Keyed by device and address: the same user has another persona, or none, on another device.
 */
const personas = new Map<string, object>();
const personasOf = (key: string) => ({ personas: personas.has(key) ? [personas.get(key)] : [] });

/** Signing in, and what is known of whoever has signed in. */
export const identity: Routes = {
  'GET /identity/signin/start': (request) => {
    // Whoever has a session gets a token at once, without the form.
    const session = cookieOf(request, SESSION);
    const next = { class: ['redirect'], properties: { href: `${request.origin}/identity/signin` } };
    return session ? signedIn(request.origin, session) : next;
  },
  'GET /identity/signin': ({ origin }) => credentialsForm(origin),
  'POST /identity/signin': answerCredentials,
  'POST /identity/captcha': ({ origin }) => captcha(origin, randomUUID()),
  'GET /identity/captcha/:id/image': ({ params }) => drawing(captchaImage(captchaText(params.id!))),
  'POST /identity/securitycheck': answerCaptcha,
  'POST /identity/signup/service/:service': signUp,
  'POST /identity/signout': () => settingCookies({ class: ['success'] }, { [SESSION]: '' }),

  'GET /identity/public/profile': forTokens((address, { headers }) =>
    profileOf(address, headers['x-zelott-territory']),
  ),

  'GET /persona/personas': signed(forTokens((address, { device }) => personasOf(`${device}/${address}`))),
  'POST /persona/personas': signed(
    forTokens((address, { device }) => {
      const propositionData = { audioLanguage: 'en', subtitleLanguage: 'off' };
      // Saving again replaces the persona, so a key never has more than one.
      personas.set(`${device}/${address}`, { personaId: `persona-${address}`, propositionData });
      return personasOf(`${device}/${address}`);
    }),
  ),

  'GET /segmentation/segment': ({ headers }) => ({ stuff: { cv: `v=1;seg=${headers['x-zelott-trackingid']}` } }),
};
