/**
 * Creates the slice and the actions of one backend request from its action types:
 *
 *   export const reviewsReducer = createRequestSlice<Reviews>(REVIEWS_REQUEST);
 *   export const { init, start, success, failure } = createRequestActions<ReviewsQuery, Reviews>(REVIEWS_REQUEST);
 *
 * `init` marks the request as running, `start` makes a worker send it, and the worker dispatches `success` or
 * `failure`.
 */
import type { UnknownAction } from 'redux';
import type { RequestActionTypes } from '@/config/createActionTypes';
import type { ApiFailure } from '../http';
import { createSliceFromMap, type ReducersByType, type Slice } from './slice';

export interface FetchState<Data, Failure = ApiFailure> {
  /** The latest response. Empty if there is none. */
  data: Data;
  /** True while the request is running. */
  fetching: boolean;
  /** True if the request has ended, with a response or with an error. */
  fetched: boolean;
  /** null before the first request, the error if the last request failed, otherwise false. */
  error: null | false | Failure;
  /** The query of the last request, if it was sent with `useRequest`. */
  query?: unknown;
  /**
   * Id of the component that sent the last request, if it was sent with `useSubmit`. Stored instead of the query, which
   * may contain a password, for example.
   */
  senderId?: string;
}

/**
 * Returns true if the response in a slice belongs to this requester: the query of `useRequest`, or the component's id
 * that `useSubmit` stores instead.
 */
export function isResponseFor({ query, senderId }: FetchState<unknown, unknown>, requester: unknown) {
  const lastRequester = senderId ?? query;
  // Code that uses neither of the two hooks needn't name a requester. Any response then counts as matching.
  const isRequesterUnknown = lastRequester === undefined || requester === undefined;
  return isRequesterUnknown || JSON.stringify(lastRequester) === JSON.stringify(requester);
}

type State<Data, ExtraFields, Failure = ApiFailure> = FetchState<Data, Failure> & ExtraFields;

/** The state of a request that has succeeded, without the data. */
export const RESPONSE_RECEIVED = { fetching: false, fetched: true, error: false } as const;

interface Options<Data, ExtraFields, Failure> {
  /** The value of `data` when there is no response. By default, this is `{}`. */
  emptyData?: Data;
  /**
   * By default, a new request (`INIT`) and an error (`REJECTED`) remove the old `data`. With `['INIT', 'REJECTED']`,
   * the screen keeps showing the old data until a new response arrives. A request with another query always removes it.
   */
  keepDataOn?: readonly ('INIT' | 'REJECTED')[];
  /**
   * Reducers for `data`. By default, the payload of `FULFILLED` replaces the old data. This example adds it to a list:
   * `{ [REVIEWS_REQUEST.FULFILLED]: (reviews, nextPage) => [...reviews, ...nextPage] }`
   * Each action type that has a reducer here marks the request as successful.
   */
  dataReducers?: { [type: string]: (data: Data, response: never) => Data };
  /** Additional fields of the state, with their initial values. Only `stateReducers` can change them. */
  extraFields?: ExtraFields;
  /**
   * Reducers for the whole state, by action type: `{ [VOTE.ADD]: (state) => ({ ...state, votes: state.votes + 1 }) }`
   * If the slice already handles the action type, such as `FULFILLED`, the reducer gets the state after this change.
   */
  stateReducers?: {
    [type: string]: (
      state: State<Data, ExtraFields, Failure>,
      payload: never,
      initial: State<Data, ExtraFields, Failure>,
    ) => State<Data, ExtraFields, Failure>;
  };
}

/**
 * Returns the type of the action that ends the loading state of a slice whose worker has stopped without a response.
 * The slice then looks as if the request had never started, so that a screen that needs the data sends the request
 * again. If the slice isn't loading, the action changes nothing.
 */
export const getStopLoadingActionType = (startType: string) => `${startType}/DROPPED`;

interface SliceActionTypes {
  readonly START?: string;
  readonly FULFILLED: string;
  readonly REJECTED: string;
  readonly INIT?: string;
  readonly RESET?: string;
  readonly CLEAR?: string;
}

/** Creates the slice that stores the progress and the response of a request. */
export function createRequestSlice<
  Data,
  ExtraFields extends object = Record<never, never>,
  Failure = ApiFailure,
>(
  types: SliceActionTypes,
  options: Options<Data, ExtraFields, Failure> = {},
): Slice<State<Data, ExtraFields, Failure>> {
  type CurrentState = State<Data, ExtraFields, Failure>;
  const empty = options.emptyData === undefined ? ({} as Data) : options.emptyData;
  const initial: CurrentState = {
    data: empty,
    fetching: false,
    fetched: false,
    error: null,
    ...(options.extraFields ?? ({} as ExtraFields)),
  };
  const mustKeepData = (phase: 'INIT' | 'REJECTED') => options.keepDataOn?.includes(phase);

  const reducers: ReducersByType<CurrentState> = new Map();
  const addReducer = (
    type: string | undefined,
    reducer: (state: CurrentState, payload: never, action: UnknownAction) => CurrentState,
  ) => {
    if (type !== undefined) reducers.set(type, reducer);
  };
  addReducer(types.RESET, () => initial);
  addReducer(types.CLEAR, () => initial);
  addReducer(types.INIT, (state, query: unknown = state.query, action) => {
    const senderId = action.senderId as string | undefined;
    const hasSameQuery = isResponseFor(state, senderId ?? query);
    return {
      ...state,
      data: mustKeepData('INIT') && hasSameQuery ? state.data : empty,
      fetching: true,
      fetched: false,
      error: false,
      query: senderId ? undefined : query,
      senderId,
    };
  });
  addReducer(types.FULFILLED, (state, response: Data) => ({
    ...state,
    ...RESPONSE_RECEIVED,
    data: response ?? empty,
  }));
  addReducer(types.REJECTED, (state, error: Failure) => ({
    ...state,
    data: mustKeepData('REJECTED') ? state.data : empty,
    fetching: false,
    fetched: true,
    error,
  }));
  addReducer(types.START && getStopLoadingActionType(types.START), (state) =>
    state.fetching ? { ...state, fetching: false, fetched: false, error: null } : state,
  );
  for (const [type, reduceData] of Object.entries(options.dataReducers ?? {})) {
    addReducer(type, (state, response) => ({
      ...state,
      ...RESPONSE_RECEIVED,
      data: reduceData(state.data, response),
    }));
  }
  for (const [type, reduceState] of Object.entries(options.stateReducers ?? {})) {
    const defaultReducer = reducers.get(type);
    addReducer(type, (state, payload, action) => {
      const newState = defaultReducer ? defaultReducer(state, payload, action) : state;
      return reduceState(newState, payload, initial);
    });
  }
  return createSliceFromMap(initial, reducers);
}

/** Creates the typed action creators of a request. */
export const createRequestActions = <Query, Data, Failure = ApiFailure>(types: RequestActionTypes) => ({
  init: (query?: Query) => ({ type: types.INIT, payload: query }),
  start: (payload: Query) => ({ type: types.START, payload }),
  success: (payload: Data) => ({ type: types.FULFILLED, payload }),
  failure: (payload: Failure) => ({ type: types.REJECTED, payload }),
});

/**
 * Creates a request slice that stores the response together with the query that it belongs to. Both are in the payload
 * of `FULFILLED`: the query as `req`, the response as `res`.
 */
export function createRequestSliceWithQuery<Query extends object, Data>(
  types: RequestActionTypes,
  emptyData: Data,
) {
  const clearQuery = (state: State<Data, { req: Partial<Query> }>) => ({ ...state, req: {} });
  return createRequestSlice<Data, { req: Partial<Query> }>(types, {
    emptyData,
    extraFields: { req: {} },
    dataReducers: { [types.FULFILLED]: (_oldData, { res: newData }: { res: Data }) => newData },
    stateReducers: {
      [types.INIT]: clearQuery,
      [types.REJECTED]: clearQuery,
      [types.FULFILLED]: (state, { req: answeredQuery }: { req: Query }) => ({
        ...state,
        req: answeredQuery,
      }),
    },
  });
}
