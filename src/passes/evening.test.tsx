import { fireEvent, render, within } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Alert, type AlertButton, Text, View } from 'react-native';
import { approve, buyer, getPurchases } from '../../simulator/appStore';
import { onHostCall } from '../../simulator/nativeModules';
import { simulateDevice } from '../../test/device';
import { beginEvening } from '../../test/evening';
import { openShop } from '../../test/shop';
import { fetchInAppPurchaseDataForAppleBilling } from '../commerce/InAppPurchaseActions';
import { Root } from '../entry/Root';
import { StartupStack } from '../onboarding/StartupStack';
import { appStateChanged } from '../state/app';
import { signUpSuccess } from '../state/signUpStatus';
import { getStore } from '../state/store';
import { InAppPurchaseScreen } from './InAppPurchaseScreen';
import { LoadingOverlay } from './LoadingOverlay';

const device = simulateDevice();
// The app goes on by itself between the presses.
beforeEach(() => Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false }));

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
type Pick = ReturnType<typeof beginEvening>['pick'];
type Measured = { measureInWindow: (tell: (...frame: number[]) => void) => void };

/** What happened, for whoever looks for a fault. */
let story: string[] = [];
/** Of the buttons that were pressed. */
let prices: string[] = [];

/** What the store should never have been asked for. */
const UNWANTED = / at another price$| once more$/;

/** Whoever sees the store's sheet. A child's purchases all wait for a parent. */
function meetBuyer(pick: Pick, isChild: boolean) {
  const answers = isChild ? (['ask', 'ask', 'cancel'] as const) : (['buy', 'buy', 'cancel', 'fail'] as const);
  const store = { isSheetOpen: false, isAtWork: false };
  buyer.confirm = async ({ name, formattedPrice }) => {
    story.push(`sheet: ${name}${prices.some((price) => price.includes(formattedPrice)) ? '' : ' at another price'}`);
    store.isSheetOpen = store.isAtWork = true;
    await wait(pick([0, 10, 20])!);
    store.isSheetOpen = false;
    await wait(pick([0, 10, 80])!);
    store.isAtWork = false;
    return pick(answers)!;
  };
  buyer.hearOfSubscription = async (name) => void story.push(`sheet: ${name} once more`);
  buyer.sendReceiptAgain = async () => pick([true, false])!;
  return store;
}

/** The host's side: what lies over its own pages, the last in front. */
function openHost(store: { isSheetOpen: boolean }) {
  let screens: { name: string; id: string; screen: ReactElement }[] = [];
  const draw = () => (
    <View>
      {screens.map(({ id, screen }) => (
        <View key={id} testID={id}>
          <Root>{screen}</Root>
        </View>
      ))}
    </View>
  );
  const shown = render(draw());
  function show(changed: typeof screens): void {
    screens = changed;
    shown.rerender(draw());
  }
  function close(name: string): void {
    const last = screens.map((screen) => screen.name).lastIndexOf(name);
    show(screens.filter((_, index) => index !== last));
  }
  const alerts: (readonly AlertButton[])[] = [];
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => void alerts.push(buttons!));
  const stop = onHostCall(({ module, method }) => {
    if (/StoreKit|InAppPurchase|SignInComm/.test(module)) story.push(method);
    if (method === 'dismiss') setTimeout(close, 0, 'passes');
    if (method === 'onSignInSuccess') setTimeout(close, 0, 'sign-up');
  });
  let opened = 0;
  return {
    isOpen: (name: string) => screens.some((screen) => screen.name === name),
    open(name: string, screen: ReactElement) {
      if (screens.length < 4) show([...screens, { name, id: `screen ${++opened}`, screen }]);
    },
    /** The finger reaches only what is in front. */
    press(choose: Pick) {
      if (store.isSheetOpen) return;
      if (alerts.length) return choose(alerts.pop()!)?.onPress?.();
      const { name, id } = screens.at(-1) ?? {};
      if (!id || name === 'notice') return close('notice');
      const front = within(shown.getByTestId(id));
      if (front.UNSAFE_queryAllByType(LoadingOverlay).some(({ props }) => props.show === true)) return;
      const button = choose(front.queryAllByRole('button'));
      if (!button) return;
      const texts = within(button).queryAllByText(/./);
      prices.push(...texts.map(({ props }) => String(props.children)));
      story.push(`press: ${button.props.testID ?? texts[0]?.props.children}`);
      // The passes of a category open from the place of its picture.
      for (const { instance } of button.findAll((node) => Boolean((node.instance as Measured)?.measureInWindow))) {
        (instance as Measured).measureInWindow = (tell) => tell(0, 0, 360, 200);
      }
      fireEvent.press(button);
    },
    end() {
      stop();
      show([]);
    },
  };
}

const CLASSIFICATIONS = ['SPORTS', 'MOVIES', 'KIDS', 'HD', 'SPORTS'];

/** For a longer look: `EVENINGS=100 npm run unit -- src/passes/evening`. */
const evenings = Array.from({ length: Number(process.env.EVENINGS ?? 3) }, (_, index) => index + 1);

test.each(evenings)('on evening %i the app store charges nobody twice, and all can be had', async (seed) => {
  await openShop(device, { scene: ['app-store-customer'] });
  await getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());
  [story, prices] = [[], []];
  const { pick, ...evening } = beginEvening(device, seed, 0.15);
  const store = meetBuyer(pick, seed % 3 === 0);
  const host = openHost(store);
  const openPasses = (classification: string) =>
    host.open('passes', <InAppPurchaseScreen classification={classification} />);
  const approveAll = () =>
    getPurchases()
      .filter(({ state }) => state === 'waiting')
      .forEach(approve);
  if (seed % 2) {
    getStore().dispatch(signUpSuccess());
    host.open('sign-up', <StartupStack />);
  }
  const press = () => host.press(pick);
  const presses = {
    press,
    pressAgain: press,
    pressTwice: () => [press(), press()],
    openPasses: () => host.isOpen('sign-up') || openPasses(pick(CLASSIFICATIONS)!),
    openNotice: () => host.open('notice', <Text>Your card expires soon</Text>),
    leave: () => void getStore().dispatch(appStateChanged('background')),
    comeBack: () => void getStore().dispatch(appStateChanged('active')),
    approve: () => store.isAtWork || approveAll(),
  };
  await evening.press(presses, 200);

  evening.calmDown();
  while (store.isAtWork) await wait(10);
  await device.settle();
  approveAll();
  presses.comeBack();
  host.end();
  story.push('the next day');
  const nextDay = openHost(store);
  buyer.confirm = async () => 'buy';
  // What was left unfinished ends first: the screen in front closes with it.
  nextDay.open('notice', <Text>Good morning</Text>);
  await device.settle();
  nextDay.press(pick);
  for (const classification of CLASSIFICATIONS) {
    nextDay.open('passes', <InAppPurchaseScreen classification={classification} />);
    await device.settle();
    nextDay.press((buttons) => buttons[0]);
    await device.settle();
  }
  nextDay.end();

  const sold = getPurchases().map(({ productIdentifier, state }) => `${productIdentifier} ${state}`);
  // In a sign-up nobody holds a pass yet.
  const bought = sold.filter((sale) => !sale.includes('entertainment')).sort();
  const told = [
    ...device.callsOf('RNInAppPurchase.onPurchaseSuccess'),
    ...device.callsOf('RNInAppPurchase.showAlert'),
    // Where the token can't be renewed, the end is told as a failure, though the pass is there.
    ...device.callsOf('RNAnalytics.trackInfoError').filter(([, text]) => String(text).includes('TokenRefreshError')),
  ];
  expect({ story, bought, told: told.length, unwanted: story.filter((line) => UNWANTED.test(line)) }).toEqual({
    story,
    bought: ['kavor.month.subs', 'kids.month.subs', 'movies.month.subs', 'sports.day', 'sports.month.subs'].map(
      (name) => `qortv.${name}.01 finished`,
    ),
    told: sold.length,
    unwanted: [],
  });
});
