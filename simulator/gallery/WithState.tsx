import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { getStore, type RootState } from '../../src/state/store';

type Props = PropsWithChildren<{ change: (state: RootState) => Partial<RootState> }>;

/** Screens over a state that stays as it is, whatever they do. */
export function WithState({ change, children }: Props) {
  const state = { ...getStore().getState(), ...change(getStore().getState()) };
  const store = { ...getStore(), getState: () => state, dispatch: () => Promise.resolve() };
  return <Provider store={store as never}>{children}</Provider>;
}
