import { AppRegistry } from 'react-native-web';
import type { AppScreens } from '../../src/host/appContract';
import type { AccountMenuItem } from '../../src/host/records/menu';
import type { Title } from '../pages/Rail';
import { isSignedIn } from '../nativeModules';
import { toast } from './toast';

/** One screen of the host: a registered screen of the app, or a page of the host's own. */
type Screen = { name: string; properties: object; element: HTMLElement; remove(): void };

/** The host's own pages, with their properties. */
export type HostPages = {
  home: object;
  pdp: Title;
  player: Title;
  account: { title: string; items?: readonly AccountMenuItem[] };
  kidsDownloads: object;
  web: { url: string };
  document: { title: string; endpoint: string };
  shop: { classification?: string };
};
type Screens = AppScreens & HostPages;

/** The last is on top. */
const pile: Screen[] = [];
let drawer: Screen | undefined;

/** What the host draws itself, by the names under which the app asks for it. */
export const hostPages = new Set<string>();

/** Whether signing in comes first; not known before the launch. */
let signsInFirst: boolean | undefined;

/** The screen below them stays in sight. */
const OVERLAYS = ['MenuScreen', 'InProductNotificationModal', 'ContentLeavingNotificationView'];

function draw(name: string, properties: object): Screen {
  const element = document.createElement('section');
  element.dataset.screen = name;
  if ('popover' in properties) element.dataset.over = 'popover';
  else if (OVERLAYS.includes(name)) element.dataset.over = '';
  document.querySelector('#root')!.append(element);
  const application = AppRegistry.runApplication(name, { rootTag: element, initialProps: properties });
  return {
    name,
    properties,
    element,
    remove() {
      application.unmount();
      element.remove();
    },
  };
}

export const screens = {
  top: () => pile.at(-1)?.name,

  launch(signInFirst: boolean) {
    signsInFirst = signInFirst;
  },
  /** Where the app begins. */
  first: () => (signsInFirst && !isSignedIn() ? 'StartupStack' : 'home'),

  open<Name extends keyof Screens>(name: Name, properties?: Screens[Name]) {
    screens.openByName(name, properties);
  },
  /** Only for whoever is signed in: others are asked to sign in. */
  openForUser<Name extends keyof Screens>(name: Name, properties?: Screens[Name]) {
    screens.forUser(() => screens.open(name, properties));
  },
  forUser: (act: () => unknown) => (isSignedIn() ? act() : screens.open('StartupStack')),

  openByName(name: string, properties: object = {}) {
    // A device plays one thing at a time.
    if (name === 'player') screens.close((open) => open === name);
    const screen = draw(name, properties);
    const { element } = screen;
    if (element.dataset.over === 'popover') element.onclick = ({ target }) => target === element && screens.close();
    pile.push(screen);
  },

  /** In place of all others. */
  show(name: string, properties?: object) {
    drawer?.remove();
    drawer = undefined;
    for (const screen of pile.splice(0)) screen.remove();
    screens.openByName(name, properties);
  },

  /**
   * Closes the top screen, or the top one of those that `belongs` names. What would end the app stays: the home page,
   * the start, and the sign-in for as long as it comes first.
   */
  close(belongs: (name: string) => boolean = () => true) {
    const screen = pile.findLast(({ name }) => belongs(name));
    if (!screen) return;
    const isLast = pile.length === 1 && (signsInFirst === undefined || screens.first() === 'StartupStack');
    if (screen.name === 'home' || isLast) return toast('The app would close now.');
    pile.splice(pile.indexOf(screen), 1);
    screen.remove();
    if (pile.length === 0) screens.open('home');
    dispatchEvent(new Event('screenclosed'));
  },

  /** In place of the top screen. */
  replace<Name extends keyof Screens>(name: Name, properties?: Screens[Name]) {
    pile.pop()?.remove();
    screens.open(name, properties);
  },

  /** Closed, it is only out of sight: what it has opened over the screen stays. */
  openDrawer() {
    drawer ??= draw('MenuScreen', {});
    drawer.element.hidden = false;
    drawer.element.onclick = ({ target }) => target === drawer?.element && screens.closeDrawer();
  },
  closeDrawer: () => {
    if (drawer) drawer.element.hidden = true;
  },
  isDrawerOpen: () => drawer?.element.hidden === false,

  /** With their properties as they were, and nothing else of what was in them. */
  drawAnew: () => {
    drawer?.remove();
    drawer = undefined;
    for (const [index, screen] of pile.entries()) {
      screen.remove();
      pile[index] = draw(screen.name, screen.properties);
    }
  },
};
