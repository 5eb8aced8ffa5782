/*
 * Plays a pay-TV sign-in service. The signed routes list the providers and report the session,
 * while the plain ones serve logos and a provider's sign-in page. A provider's details carry the
 * link to that page, its form posts to the same address with the query kept, and the post sets the
 * cookie that the session route reads. The cookie holds the provider's id, so this module keeps no
 * session itself.
 */
import { cookieOf, settingCookies } from './cookies';
import { Answer, type BackendRequest, drawing, type Routes } from './router';

/**
 * The keys serve as ids in addresses and in the cookie. Two are special cases below: quince has no
 * logo, silent no sign-in link.
 */
const PROVIDERS = {
  brackenview: 'Brackenview',
  northwave: 'Northwave',
  ostler: 'Ostler',
  quince: 'Quince Broadband & Television',
  silent: 'Out of order',
  tallowcable: 'TallowCable',
};
type Provider = keyof typeof PROVIDERS;

/** Names the provider with which somebody has signed in on a device. */
const SESSION = 'mvpdSession';

const describe = (id: Provider, origin: string) => ({
  id,
  name: PROVIDERS[id],
  // Without a logo, the name stays.
  logoUrl: `${origin}/tv-providers/${id === 'quince' ? 'none' : 'logos'}/${id}`,
});

/** Only for apps that can sign their requests. */
const signed =
  (answer: (request: BackendRequest) => unknown) =>
  (request: BackendRequest): unknown =>
    request.headers['x-signature'] ? answer(request) : new Answer(401);

const logo = ({ params }: BackendRequest) => {
  const name = PROVIDERS[params.id as Provider];
  // Long names shrink to fit the 300 wide drawing: up to 12 characters stay at 44, while 20 would
  // give 540 / 20 = 27.
  return drawing(
    `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="100"><text x="150" y="62" text-anchor="middle"
      font-family="sans-serif" font-weight="bold" font-size="${Math.min(44, 540 / name.length)}" fill="#fff">${name.replace('&', '&amp;')}</text></svg>`,
  );
};

/** The providers of pay TV, and the service that knows who has signed in with them. */
export const tvProviders: Routes = {
  'GET /mvpd/distributors': signed(({ origin }) =>
    Object.keys(PROVIDERS).map((id) => describe(id as Provider, origin)),
  ),
  'GET /mvpd/distributors/:id': signed(({ params, origin }) => {
    const id = params.id as Provider;
    // {redirectUrl} has no dollar sign, so it goes out literally as a placeholder; the sign-in
    // routes read what replaced it as "back".
    const auth = `${origin}/tv-providers/sign-in/${id}?back={redirectUrl}`;
    return { ...describe(id, origin), links: id === 'silent' ? {} : { auth } };
  }),
  'GET /mvpd/session': signed((request) => {
    const id = cookieOf(request, SESSION);
    // Nobody signed in is a normal answer, an empty object, unlike the 401 for an unsigned
    // request.
    return id ? { distributor: { id } } : {};
  }),

  'GET /tv-providers/logos/:id': logo,
  'GET /tv-providers/sign-in/:id': ({ params, search, query }) => `
    <title>${PROVIDERS[params.id as Provider]}</title>
    <body style="font: 18px sans-serif; padding: 24px">
    <h1>${PROVIDERS[params.id as Provider]}</h1>
    <form method="post" action="/tv-providers/sign-in/${params.id}${search.replaceAll('&', '&amp;')}">
      <p><input name="customer" value="ann" aria-label="Customer"> <button>Sign in</button>
    </form>
    <p><a href="${query.get('back')}">Go back without</a>`,
  'POST /tv-providers/sign-in/:id': ({ params, query }) =>
    settingCookies(`<script>location = ${JSON.stringify(query.get('back'))}</script>`, { [SESSION]: params.id! }),
};
