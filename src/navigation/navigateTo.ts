import type { NavigationProp, ParamListBase } from '@react-navigation/native';

/** The routes by the stacks that hold them. A route that shows a stack of its own lists that stack's routes. */
type Stack = { readonly [route: string]: Stack | null };
const WebPages = { WebViewScreen: null };
export const startupRoutes = {
  SignIn: { SignIn: { SignIn: null }, WebViewScreen: WebPages },
  Welcome: null,
  Registration: {
    Passes: { PassSelection: null, KavorDetails: null, PassDetails: null },
    CreateAccount: { Name: null, Terms: null, Email: null, EmailConfirmation: null, Address: null, Password: null },
    WebViewScreen: WebPages,
  },
} as const satisfies Stack;

type Name<S> = { [K in keyof S]: K | Name<S[K]> }[keyof S];
export type RouteName = Name<typeof startupRoutes>;
/** What a screen may use of its place among the routes. */
export type Navigation = NavigationProp<ParamListBase>;

/** The routes to open one after the other, from a stack down to the named one; undefined where the stack lacks it. */
function findPath(stack: Stack, name: string): string[] | undefined {
  const own = stack[name];
  if (own !== undefined) return [name, ...((own && findPath(own, name)) ?? [])];
  for (const [route, nested] of Object.entries(stack)) {
    const path = nested && findPath(nested, name);
    if (path) return [route, ...path];
  }
  return undefined;
}

/** The stacks around a screen, the innermost first, each with its routes. */
function stacksAround(navigation: Navigation): { navigation: Navigation; stack: Stack }[] {
  const parent = navigation.getParent<Navigation>();
  if (!parent) return [{ navigation, stack: startupRoutes }];
  const outer = stacksAround(parent);
  const { routes, index } = parent.getState();
  return [{ navigation, stack: outer[0]!.stack[routes[index]!.name] ?? {} }, ...outer];
}

/**
 * Opens a route by its bare name: in the nearest stack that holds it, seen from the screen outwards, be it in a stack
 * that is not open yet. A route that is open already is gone back to. An unknown one changes nothing.
 */
export function navigateTo(navigation: Navigation, name: RouteName, parameters?: object): void {
  for (const { navigation: holder, stack } of stacksAround(navigation)) {
    const [route, ...nested] = findPath(stack, name) ?? [];
    if (!route || !holder.getState().routeNames.includes(route)) continue;
    const target = nested.reduceRight<object | undefined>(
      (params, screen) => ({ screen, params, pop: true }),
      parameters,
    );
    holder.navigate(route, target, { pop: true });
    return;
  }
}

/** Leaves nothing to go back to but this route. */
export function resetTo(navigation: Navigation, name: keyof typeof startupRoutes): void {
  stacksAround(navigation)
    .at(-1)!
    .navigation.reset({ index: 0, routes: [{ name }] });
}

/** What a screen was opened with. It asks by what it is handed itself: its stack knows only the screen on top. */
export const getPropFromNavigationParams = <Value>(
  { route }: { route: { params?: object } },
  name: string,
  fallback?: Value,
) => (route.params as Record<string, Value | undefined> | undefined)?.[name] ?? fallback;
