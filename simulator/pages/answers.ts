import { useEffect, useEffectEvent, useState } from 'react';
import type { SelectedState } from '../../src/host/appContract';
import { onHostCall } from '../nativeModules';
import { call } from '../web/app';

type Answer<T> = { key: string; data?: T; error?: unknown };

/** What the app answers, or how it refuses. It is asked anew under another key, and refreshed for another `turn`. */
export function useAnswer<T>(key: string, request: () => Promise<T>, turn = 0) {
  const [answer, setAnswer] = useState<Answer<T>>({ key });
  const [repeats, setRepeats] = useState(0);
  const load = useEffectEvent(request);
  useEffect(() => {
    let isWanted = true;
    const take = (result: Partial<Answer<T>>) => isWanted && setAnswer({ key, ...result });
    load().then(
      (data) => take({ data }),
      (error) => take({ error }),
    );
    return () => void (isWanted = false);
  }, [key, turn, repeats]);
  const { data, error }: Partial<Answer<T>> = answer.key === key ? answer : {};
  return { data, error, askAgain: () => setRepeats(repeats + 1) };
}

/** How often a screen has closed over this one: a host's page then looks again. */
export function useReturns(): number {
  const [returns, setReturns] = useState(0);
  useEffect(() => {
    const count = () => setReturns((earlier) => earlier + 1);
    addEventListener('screenclosed', count);
    return () => removeEventListener('screenclosed', count);
  }, []);
  return returns;
}

let subscriptions = 0;

/** A part of the app's state that the host may follow, from the first value on. */
export function useAppState<Name extends keyof SelectedState>(selector: Name): SelectedState[Name] | undefined {
  type State = SelectedState[Name];
  const [state, setState] = useState<State>();
  useEffect(() => {
    const request = `follow-${++subscriptions}`;
    let subscription: number | undefined;
    const stop = onHostCall(({ module, method, args }) => {
      if (module !== 'RNRedux') return;
      if (method === 'onSubscribed' && args[0] === request) {
        const receipt = args[1] as { subscriptionId: number; initialState: State };
        subscription = receipt.subscriptionId;
        setState(receipt.initialState);
      }
      if (method !== 'publish') return;
      const changes = args[0] as { subscriptionIdList: number[]; state: State }[];
      const change = changes.find(({ subscriptionIdList }) => subscriptionIdList.includes(subscription!));
      if (change) setState(change.state);
    });
    call('JSReduxModule', 'subscribe', request, selector);
    return () => {
      stop();
      if (subscription) call('JSReduxModule', 'unsubscribe', subscription);
    };
  }, [selector]);
  return state;
}
