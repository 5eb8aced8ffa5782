/*
 * Serves the texts, the welcome video and the small website that the app displays. Legal and help
 * pages come as JSON objects with HTML inside, while website pages are plain texts, which the
 * router sends as HTML. Nothing is remembered between requests.
 */
import type { BackendRequest, Routes } from './router';

const ROOT = '/adapter-talvo/v3/pages';
const WIDGETS = '/adapter-talvo/v3/widgets';

/**
 * Each page repeats this ten times, once below the title and once below each of nine numbered
 * headings.
 */
const LEGAL = `<p>This page stands for a legal text of the service. It is as long as such texts are, so that it can be scrolled.</p>
  <p>More is told on the <a href="/website/gb/help">help pages</a>.</p>`;
/**
 * Gives a route rather than a page, so the table below can call it with just a title.
 */
const page = (title: string) => () => ({
  type: 'PAGE',
  content: `<h1>${title}</h1>${LEGAL}${Array.from({ length: 9 }, (_, index) => `<h2>${index + 1}.</h2>${LEGAL}`).join('')}`,
});

const welcome = ({ origin }: BackendRequest) => [
  { transcodes: [{ url: `${origin}/films/welcome.mp4` }], imageUrl: `${origin}/images/welcome/portrait` },
];

/** The service's website, as far as the app shows it. Its own frame is what the app hides. */
const website = (title: string, body: string) => `<!doctype html><title>${title}</title>
  <meta name="viewport" content="width=device-width">
  <style>body { margin: 0; font: 16px system-ui } .header-container, .footer-view { padding: 16px; background: #ddd }
    .forgotten-password-container { padding: 60px 20px }</style>
  <div class="header-container">The website's own header</div>
  <div class="forgotten-password-container"><h1>${title}</h1>${body}</div>
  <div class="footer-view">The website's own footer</div>`;

/**
 * The links are relative, so they keep the country: from "/website/gb/forgotten-password" the form
 * posts to "/website/gb/forgotten-password/sent", and the help link leads to "/website/gb/help".
 */
const forgottenPassword = () =>
  website(
    'Forgotten your password?',
    `<form action="forgotten-password/sent" method="post"><p>We'll email you a link to set a new one.</p>
      <input type="email" placeholder="Email"> <button>Send</button></form>
      <p><a href="help">Help, which is another page</a></p>`,
  );

/**
 * Each key is the last part of a path and each value the page's title; a new entry gets its route
 * without further code.
 */
const SITE_PAGES = {
  help: 'Help',
  payment: 'How you pay',
  account: 'Your account',
  about: 'About the service',
  terms: 'Terms of Use',
  privacy: 'Privacy notice',
};

/** Pages that the app shows as they are. */
export const pages: Routes = {
  [`GET ${ROOT}/data-privacy`]: page('Privacy & Cookies Notice'),
  [`GET ${ROOT}/terms-of-use`]: page('Terms of Use'),
  [`GET ${WIDGETS}/terms-of-use`]: page('Terms of Use'),
  [`GET ${WIDGETS}/privacy`]: page('Privacy notice'),
  [`GET ${WIDGETS}/help`]: page('Help'),
  [`GET ${ROOT}/welcome-video`]: welcome,
  'GET /website/:country/forgotten-password': forgottenPassword,
  'POST /website/:country/forgotten-password/sent': () => website('Look into your inbox', ''),
  ...Object.fromEntries(
    Object.entries(SITE_PAGES).map(([name, title]) => [`GET /website/:country/${name}`, () => website(title, '')]),
  ),
};
