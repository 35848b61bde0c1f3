/** One request of the app in the store: its slice and its creators, made from its action types. */
import type { Dispatch, UnknownAction } from 'redux';
import type { RequestGroup } from '@/config/actionGroup';
import type { ApiFailure } from '../http';
import { type Slice, slice, type Transitions } from './slice';

export interface FetchState<Data, Failure = ApiFailure> {
  data: Data;
  fetching: boolean;
  fetched: boolean;
  /** null: never asked. false: no failure. */
  error: null | false | Failure;
  /** What `data` belongs to: the query of a screen that has asked, or the id of one that has sent something. */
  query?: unknown;
}

export const isSender = (query: unknown) => typeof query === 'string';

/** One that nobody knows may be any. */
export const isSameQuery = (one: unknown, other: unknown) =>
  one === undefined || other === undefined || JSON.stringify(one) === JSON.stringify(other);

type State<Data, Extra, Failure = ApiFailure> = FetchState<Data, Failure> & Extra;

/** How an answer leaves a slice, wherever the answer itself goes. */
export const RESPONSE_RECEIVED = { fetching: false, fetched: true, error: false } as const;

interface Options<Data, Extra, Failure> {
  /** What `data` is while there is no answer. */
  empty?: Data;
  /** The members that leave `data` as it is instead of emptying it. */
  keepDataOn?: readonly ('INIT' | 'REJECTED')[];
  /** Actions that bring an answer, and what it makes of `data`. Without an entry, `FULFILLED` replaces `data`. */
  answers?: { [type: string]: (data: Data, answer: never) => Data };
  /** Further fields, which the usual transitions leave alone. */
  extra?: Extra;
  /** What this slice does beyond or instead of the usual; `state` is the state after the usual. */
  cases?: {
    [type: string]: (
      state: State<Data, Extra, Failure>,
      payload: never,
      initial: State<Data, Extra, Failure>,
    ) => State<Data, Extra, Failure>;
  };
}

/** Asks anew for what is there, which stays until its successor has come. What is on its way comes without that. */
export function refreshInBackground(
  dispatch: Dispatch,
  { fetching }: FetchState<unknown, unknown>,
  start: UnknownAction,
) {
  if (!fetching) dispatch({ ...start, isBackgroundRefresh: true });
}

/** Says that a request was given up: its slice is as if it had never been made, and whoever needs it asks again. */
export const toDroppedType = (start: string) => `${start}/DROPPED`;

interface SliceGroup {
  readonly START?: string;
  readonly FULFILLED: string;
  readonly REJECTED: string;
  readonly INIT?: string;
  readonly RESET?: string;
  readonly CLEAR?: string;
}

export function requestSlice<Data, Extra extends object = Record<never, never>, Failure = ApiFailure>(
  group: SliceGroup,
  {
    empty = {} as Data,
    keepDataOn = [],
    answers = {},
    extra = {} as Extra,
    cases = {},
  }: Options<Data, Extra, Failure> = {},
): Slice<State<Data, Extra, Failure>> {
  const initial: State<Data, Extra, Failure> = {
    data: empty,
    fetching: false,
    fetched: false,
    error: null,
    ...extra,
  };
  const kept = (on: 'INIT' | 'REJECTED') => (keepDataOn.includes(on) ? {} : { data: empty });
  const [onInit, onRejected] = [kept('INIT'), kept('REJECTED')];

  const transitions: Transitions<typeof initial> = new Map();
  const on = (
    type: string | undefined,
    change: (state: typeof initial, payload: never) => typeof initial,
  ) => {
    if (type !== undefined) transitions.set(type, change);
  };
  on(group.RESET, () => initial);
  on(group.CLEAR, () => initial);
  on(group.INIT, (state, query: unknown = isSender(state.query) ? undefined : state.query) => ({
    ...state,
    ...(isSameQuery(state.query, query) ? onInit : { data: empty }),
    fetching: true,
    fetched: false,
    error: false,
    query,
  }));
  on(group.FULFILLED, (state, payload: Data) => ({ ...state, ...RESPONSE_RECEIVED, data: payload ?? empty }));
  on(group.REJECTED, (state, error: Failure) => ({
    ...state,
    ...onRejected,
    fetching: false,
    fetched: true,
    error,
  }));
  on(group.START && toDroppedType(group.START), (state) =>
    state.fetching ? { ...state, fetching: false, fetched: false, error: null } : state,
  );
  for (const [type, join] of Object.entries(answers)) {
    on(type, (state, answer) => ({ ...state, ...RESPONSE_RECEIVED, data: join(state.data, answer) }));
  }
  for (const [type, change] of Object.entries(cases)) {
    const usual = transitions.get(type);
    on(type, (state, payload) => change(usual ? usual(state, payload) : state, payload, initial));
  }
  return slice(initial, transitions);
}

/** Typed creators; a feature exports them under its own names. */
export const requestActions = <Query, Data, Failure = ApiFailure>(group: RequestGroup) => ({
  init: (query?: Query) => ({ type: group.INIT, payload: query }),
  start: (payload: Query) => ({ type: group.START, payload }),
  success: (payload: Data) => ({ type: group.FULFILLED, payload }),
  failure: (payload: Failure) => ({ type: group.REJECTED, payload }),
});

/** A slice that keeps the last request beside its answer. `FULFILLED` brings both. */
export function requestAndAnswerSlice<Query extends object, Data>(group: RequestGroup, empty: Data) {
  const forget = (state: State<Data, { req: Partial<Query> }>) => ({ ...state, req: {} });
  return requestSlice<Data, { req: Partial<Query> }>(group, {
    empty,
    extra: { req: {} },
    answers: { [group.FULFILLED]: (_data, { res }: { res: Data }) => res },
    cases: {
      [group.INIT]: forget,
      [group.REJECTED]: forget,
      [group.FULFILLED]: (state, { req }: { req: Query }) => ({ ...state, req }),
    },
  });
}
