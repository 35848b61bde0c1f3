/** One request of the app in the store: its slice and its creators, made from its action types. */
import type { Reducer, UnknownAction } from '@reduxjs/toolkit';
import type { RequestGroup } from '@/config/actionGroup';
import type { ApiFailure } from './http';

export interface FetchState<Data> {
  data: Data;
  fetching: boolean;
  fetched: boolean;
  /** null: never asked. false: no failure. */
  error: null | false | ApiFailure;
}

type State<Data, Extra> = FetchState<Data> & Extra;

interface Options<Data, Extra> {
  /** What `data` is while there is no answer. */
  empty?: Data;
  /** The members that leave `data` as it is instead of emptying it. */
  keepDataOn?: readonly ('INIT' | 'REJECTED')[];
  /** Further fields, which the usual transitions leave alone. */
  extra?: Extra;
  /** What this slice does beyond or instead of the usual; `state` is the state after the usual. */
  cases?: {
    [type: string]: (
      state: State<Data, Extra>,
      payload: never,
      initial: State<Data, Extra>,
    ) => State<Data, Extra>;
  };
}

export function requestSlice<Data, Extra extends object = Record<never, never>>(
  group: RequestGroup & { readonly RESET?: string; readonly CLEAR?: string },
  { empty = {} as Data, keepDataOn = [], extra = {} as Extra, cases = {} }: Options<Data, Extra> = {},
): Reducer<State<Data, Extra>, UnknownAction> {
  const initial: State<Data, Extra> = {
    data: empty,
    fetching: false,
    fetched: false,
    error: null,
    ...extra,
  };
  const onInit = keepDataOn.includes('INIT') ? {} : { data: empty };
  const onRejected = keepDataOn.includes('REJECTED') ? {} : { data: empty };

  const usual = (state: State<Data, Extra>, { type, payload }: UnknownAction): State<Data, Extra> => {
    switch (type) {
      case group.INIT:
        return { ...state, ...onInit, fetching: true, fetched: false, error: false };
      case group.FULFILLED:
        return { ...state, data: payload as Data, fetching: false, fetched: true, error: false };
      case group.REJECTED:
        return { ...state, ...onRejected, fetching: false, fetched: true, error: payload as ApiFailure };
      case group.RESET:
      case group.CLEAR:
        return initial;
      default:
        return state;
    }
  };

  return (state = initial, action) => {
    const next = usual(state, action);
    return cases[action.type]?.(next, action.payload as never, initial) ?? next;
  };
}

/** Typed creators; a feature exports them under its own names. */
export const requestActions = <Query, Data>(group: RequestGroup) => ({
  init: () => ({ type: group.INIT }),
  start: (payload: Query) => ({ type: group.START, payload }),
  success: (payload: Data) => ({ type: group.FULFILLED, payload }),
  failure: (payload: ApiFailure) => ({ type: group.REJECTED, payload }),
});
