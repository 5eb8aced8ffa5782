import { getPropertyFromObject } from '../foundation/objects';

/** The fields that an action changes: always the same ones, or worked out from the state and the action's values. */
type Change<S> = Partial<S> | ((state: S, action: never) => Partial<S>);
type Transitions<S> = Readonly<Record<string, Change<S>>>;

type Changed<C> = C extends (...args: never) => infer R ? R : C;
/** Refuses a transition that names a field which the state lacks. */
type KnownFields<S, T> = { [K in keyof T]: [Exclude<keyof Changed<T[K]>, keyof S>] extends [never] ? unknown : never };

type Values<C> = C extends (state: never, action: infer A) => unknown ? A : unknown;
/** The actions that a slice knows, with the values that each must carry. */
type ActionsOf<T> = { [K in keyof T & string]: { type: K } & Values<T[K]> }[keyof T & string];

/** The reducer of one slice. `known` exists for the compiler alone: it carries the type of the slice's actions. */
export type Slice<S, A> = { (state: S | undefined, action: { type: string }): S; known?: A };

/** A list in which nothing has changed stays the very same. */
export const unlessSame = <Item>(known: readonly Item[], items: readonly Item[]): readonly Item[] =>
  items.length === known.length && items.every((item, index) => item === known[index]) ? known : items;

export const hasFields = <S extends object>(state: S, fields: Partial<S>): boolean =>
  Object.keys(fields).every((name) => Object.is(state[name as keyof S], fields[name as keyof S]));

/**
 * Makes a slice's reducer from a table of exact action texts. Fields that a transition doesn't name are kept; one that
 * gives `initialState` itself resets the slice. The state stays the very same value when nothing in it changes. An
 * initial state that depends on the device is given as a function.
 */
export function slice<S extends object, T extends Transitions<S>>(
  initialState: S | (() => S),
  transitions: T & KnownFields<S, T>,
): Slice<S, ActionsOf<T>> {
  return (state = typeof initialState === 'function' ? initialState() : initialState, action) => {
    const change = getPropertyFromObject<Change<S>>(transitions, action.type);
    if (!change) return state;
    const changed = typeof change === 'function' ? change(state, action as never) : change;
    if (changed === initialState) return initialState;
    return hasFields(state, changed) ? state : { ...state, ...changed };
  };
}

/** What a fetch does to a slice that notes only whether it failed. */
export const fetching = { loading: true, error: false };
export const fetched = { loading: false, error: false };
export const failed = { loading: false, error: true };
