import type { AppAction, Thunk } from './store';

type Creators = Readonly<Record<string, (...values: never[]) => AppAction>>;
type Awaitable<Actions extends Creators> = {
  [Name in keyof Actions]: (...values: Parameters<Actions[Name]>) => Thunk<Promise<void>>;
};

/** Actions for callers that wait until one is carried out. Our own screens see it in the state. */
export function awaitable<Actions extends Creators>(creators: Actions): Awaitable<Actions> {
  const actions = Object.entries(creators).map(([name, create]) => [
    name,
    (...values: never[]): Thunk<Promise<void>> =>
      async (dispatch) =>
        void dispatch(create(...values)),
  ]);
  return Object.fromEntries(actions) as Awaitable<Actions>;
}
