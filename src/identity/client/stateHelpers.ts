type Action<Payload = unknown> = { type: string; payload?: Payload };
type Reducer<State> = (state: State | undefined, action: Action) => State;

export const createAction = <Payload>(type: string, payload?: Payload): Action<Payload> => ({ type, payload });

/** Without a payload, a function that takes it later. */
export const createActionWithPayload = <Payload>(type: string, payload?: Payload) =>
  payload ? createAction(type, payload) : (later: Payload) => createAction(type, later);

/** The entries of the table get the payload of their action; `baseReducer` gets all other actions. */
export const createReducer =
  <State>(
    initialState: State,
    reducerMap: Readonly<Record<string, (state: State, payload: never) => State>>,
    baseReducer?: Reducer<State>,
  ): Reducer<State> =>
  (state = initialState, action) => {
    if (Object.hasOwn(reducerMap, action.type)) return reducerMap[action.type]!(state, action.payload as never);
    return baseReducer ? baseReducer(state, action) : state;
  };
