/**
 * The state and the actions of one backend request. A feature creates both from the request's action types:
 *
 *   export const reviewsReducer = createRequestSlice<Reviews>(REVIEWS_REQUEST);
 *   export const { init, start, success, failure } = createRequestActions<ReviewsQuery, Reviews>(REVIEWS_REQUEST);
 *
 * `init` marks the request as running, `start` makes a worker send it, and the worker dispatches `success` or
 * `failure`.
 */
import type { UnknownAction } from 'redux';
import type { RequestGroup } from '@/config/actionGroup';
import type { ApiFailure } from '../http';
import { createSliceFromMap, type Slice, type Transitions } from './slice';

export interface FetchState<Data, Failure = ApiFailure> {
  /** The latest response, or the slice's empty value. */
  data: Data;
  /** The request is running. */
  fetching: boolean;
  /** The request has ended, with a response or with an error. */
  fetched: boolean;
  /** null if nothing has been requested yet, the error if the last request failed, otherwise false. */
  error: null | false | Failure;
  /** The query of the last request, if a screen loaded it with `useRequest`. */
  query?: unknown;
  /**
   * Id of the component that sent the last request with `useSubmit`. What it sent may be secret, so it isn't stored.
   */
  senderId?: string;
}

/** Returns true if the slice's data belongs to the query. Also returns true if one of them doesn't name a query. */
export function isForQuery({ query, senderId }: FetchState<unknown, unknown>, requestedQuery: unknown) {
  const owner = senderId ?? query;
  if (owner === undefined || requestedQuery === undefined) return true;
  return JSON.stringify(owner) === JSON.stringify(requestedQuery);
}

type State<Data, ExtraFields, Failure = ApiFailure> = FetchState<Data, Failure> & ExtraFields;

/** The fields of a slice whose request has just succeeded, except its data. */
export const RESPONSE_RECEIVED = { fetching: false, fetched: true, error: false } as const;

interface Options<Data, ExtraFields, Failure> {
  /** The value of `data` before the first response: `{}` unless you pass another one, such as `[]`. */
  emptyData?: Data;
  /**
   * When to keep the old `data`. Usually a new request (`INIT`) and an error (`REJECTED`) empty it. With
   * `['INIT', 'REJECTED']`, the screen shows the old data until the new response arrives, and also if none arrives. A
   * request with another query always empties `data`.
   */
  keepDataOn?: readonly ('INIT' | 'REJECTED')[];
  /**
   * How a response changes `data`. Usually the payload of `FULFILLED` replaces it. This one adds a page to a list:
   * `{ [REVIEWS_REQUEST.FULFILLED]: (reviews, nextPage) => [...reviews, ...nextPage] }`
   * Other action types can be responses, too. After each of them, the request counts as successful.
   */
  dataReducers?: { [type: string]: (data: Data, response: never) => Data };
  /** More fields for the state, with their initial values. Only `stateReducers` change them. */
  extraFields?: ExtraFields;
  /**
   * Reducers for the whole state. For an action type of the request, such as `FULFILLED`, the reducer runs after the
   * usual change and gets its result. For any other action type, it is the only change:
   * `{ [VOTE.ADD]: (state) => ({ ...state, votes: state.votes + 1 }) }`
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
 * Returns the type of the action that is dispatched when a running request is cancelled. Its slice then looks as if the
 * request had never started, so that a screen that needs the data requests it again.
 */
export const toDroppedType = (startType: string) => `${startType}/DROPPED`;

interface SliceGroup {
  readonly START?: string;
  readonly FULFILLED: string;
  readonly REJECTED: string;
  readonly INIT?: string;
  readonly RESET?: string;
  readonly CLEAR?: string;
}

/** Creates the slice that holds a request's progress and its response. The action group names the request's actions. */
export function createRequestSlice<
  Data,
  ExtraFields extends object = Record<never, never>,
  Failure = ApiFailure,
>(
  group: SliceGroup,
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
  const keepsData = (member: 'INIT' | 'REJECTED') => options.keepDataOn?.includes(member);

  const transitions: Transitions<CurrentState> = new Map();
  const on = (
    type: string | undefined,
    transition: (state: CurrentState, payload: never, action: UnknownAction) => CurrentState,
  ) => {
    if (type !== undefined) transitions.set(type, transition);
  };
  on(group.RESET, () => initial);
  on(group.CLEAR, () => initial);
  on(group.INIT, (state, query: unknown = state.query, action) => {
    const senderId = action.senderId as string | undefined;
    const isRepeated = isForQuery(state, senderId ?? query);
    return {
      ...state,
      data: keepsData('INIT') && isRepeated ? state.data : empty,
      fetching: true,
      fetched: false,
      error: false,
      query: senderId ? undefined : query,
      senderId,
    };
  });
  on(group.FULFILLED, (state, response: Data) => ({
    ...state,
    ...RESPONSE_RECEIVED,
    data: response ?? empty,
  }));
  on(group.REJECTED, (state, error: Failure) => ({
    ...state,
    data: keepsData('REJECTED') ? state.data : empty,
    fetching: false,
    fetched: true,
    error,
  }));
  on(group.START && toDroppedType(group.START), (state) =>
    state.fetching ? { ...state, fetching: false, fetched: false, error: null } : state,
  );
  for (const [type, reduceData] of Object.entries(options.dataReducers ?? {})) {
    on(type, (state, response) => ({
      ...state,
      ...RESPONSE_RECEIVED,
      data: reduceData(state.data, response),
    }));
  }
  for (const [type, reduceState] of Object.entries(options.stateReducers ?? {})) {
    const usualTransition = transitions.get(type);
    on(type, (state, payload, action) => {
      const usualState = usualTransition ? usualTransition(state, payload, action) : state;
      return reduceState(usualState, payload, initial);
    });
  }
  return createSliceFromMap(initial, transitions);
}

/** Creates the typed action creators of a request. Features export them under names of their own. */
export const createRequestActions = <Query, Data, Failure = ApiFailure>(group: RequestGroup) => ({
  init: (query?: Query) => ({ type: group.INIT, payload: query }),
  start: (payload: Query) => ({ type: group.START, payload }),
  success: (payload: Data) => ({ type: group.FULFILLED, payload }),
  failure: (payload: Failure) => ({ type: group.REJECTED, payload }),
});

/**
 * Creates a request slice that also stores the last successful request. The payload of `FULFILLED` contains both, as
 * `req` and `res`.
 */
export function createSliceWithLastRequest<Query extends object, Data>(group: RequestGroup, empty: Data) {
  const clearRequest = (state: State<Data, { req: Partial<Query> }>) => ({ ...state, req: {} });
  return createRequestSlice<Data, { req: Partial<Query> }>(group, {
    emptyData: empty,
    extraFields: { req: {} },
    dataReducers: { [group.FULFILLED]: (_data, { res }: { res: Data }) => res },
    stateReducers: {
      [group.INIT]: clearRequest,
      [group.REJECTED]: clearRequest,
      [group.FULFILLED]: (state, { req }: { req: Query }) => ({ ...state, req }),
    },
  });
}
