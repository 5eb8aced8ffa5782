import type { Territory } from '../src/host/contract';

/** What can be chosen of a simulated device, each with its texts in the console. The first of each is the default. */
export const choices = {
  os: { ios: 'iOS', android: 'Android' },
  device: { phone: 'Phone', tablet: 'Tablet' },
  orientation: { portrait: 'Portrait', landscape: 'Landscape' },
  texts: { usual: 'Usual', large: 'Large' },
  speech: { silent: 'None', spoken: 'Screen reader' },
  network: { online: 'Online', offline: 'Offline' },
  territory: { GB: 'Great Britain', IE: 'Ireland', DE: 'Germany', IT: 'Italy' } satisfies Record<Territory, string>,
  environment: { mock: 'Mock', internal: 'Internal', stage: 'Stage', production: 'Production' },
  build: { debug: 'Debug', release: 'Release' },
} as const;

/** What can be true of the back end, any number at a time. */
export const scenes = {
  'signed-in': 'Signed in',
  slow: 'Slow answers',
  silent: 'No answers',
  failing: 'Failing answers',
  'tokens-expire': 'User tokens expire after one use',
  'tokens-refused': 'User tokens are refused',
  'tokens-renewed': 'Answers renew the user token',
  'sign-in-expired': 'The sign-in has expired',
  captcha: 'Signing in asks for a captcha',
  'sign-up-captcha': 'Creating an account asks for a captcha',
  terms: 'Signing in asks for new terms',
  'password-reset': 'The password has to be changed',
  'payment-pin': 'Payments need a PIN (1234)',
  '3d-secure': 'Payments need 3-D Secure',
  'tv-box': 'A TV box is at home',
  'receipts-refused-once': 'The app store’s receipts are refused at first',
  'no-commerce-account': 'The customer has no commerce account yet',
  'app-store-customer': 'The app store bills the customer',
} as const;
export type Scene = keyof typeof scenes;

export type Settings = { -readonly [K in keyof typeof choices]: keyof (typeof choices)[K] } & {
  scene: Scene[];
  /** Slow, missing and failing answers come only from addresses that hold this text. */
  only: string;
  /** What failing answers say: a status and an error code, such as "400 COM_10000"; or "page", "cut", "lost" or "late". */
  failure: string;
  /** Feature switches that stand otherwise than usual: "signInUpfront,-downloads.kids" is one on and one off. */
  features: string;
};

const first = <T extends object>(values: T) => Object.keys(values)[0] as keyof T;

export const defaults: Settings = {
  os: first(choices.os),
  device: first(choices.device),
  orientation: first(choices.orientation),
  territory: first(choices.territory),
  environment: first(choices.environment),
  build: first(choices.build),
  texts: first(choices.texts),
  speech: first(choices.speech),
  network: first(choices.network),
  scene: [],
  only: '',
  failure: '',
  features: '',
};

/** Reads the settings out of a page's address. What is missing or unknown there takes its default. */
export function readSettings(parameters: URLSearchParams): Settings {
  const chosen = Object.entries(choices).flatMap(([name, values]) => {
    const value = parameters.get(name);
    return value && value in values ? [[name, value]] : [];
  });
  const scene = (parameters.get('scene') ?? '').split(',').filter((name): name is Scene => name in scenes);
  return {
    ...defaults,
    ...(Object.fromEntries(chosen) as Partial<Settings>),
    scene,
    only: parameters.get('only') ?? '',
    failure: parameters.get('failure') ?? '',
    features: parameters.get('features') ?? '',
  };
}

/** The parameters that name these settings, without those that have their default. */
export function writeSettings(settings: Settings): URLSearchParams {
  const entries = Object.entries(settings).map(([name, value]) => [name, String(value)]);
  return new URLSearchParams(entries.filter(([name, value]) => value !== String(defaults[name as keyof Settings])));
}

const SIZES = { phone: [390, 844], tablet: [768, 1024] } as const;

export function screenSize({ device, orientation }: Pick<Settings, 'device' | 'orientation'>) {
  const [short, long] = SIZES[device];
  return orientation === 'portrait' ? { width: short, height: long } : { width: long, height: short };
}
