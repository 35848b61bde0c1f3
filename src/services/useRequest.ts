/**
 * Hooks for the requests of a screen: `useRequest` loads the data that it shows, `useSubmit` sends a form, for example.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch, UnknownAction } from 'redux';
import type { RootState } from '@/shell/store/reducers';
import { refreshInBackground } from './backgroundRefresh/refreshInBackground';
import { useRefreshAfterAbsence } from './backgroundRefresh/useRefreshAfterAbsence';
import { type FetchState, isResponseFor } from './slices/requestSlice';

/**
 * The action creators of a request and a function that reads its slice. Features pass this record to the hooks below.
 */
export interface ScreenRequest<Query, Data, Failure> {
  init(query?: Query): UnknownAction;
  start(query: Query): UnknownAction;
  read(state: RootState, query?: Query): FetchState<Data, Failure>;
}

/**
 * Returns the state of a slice before its first response. Its data is empty, but of the same type as the given data.
 */
const createEmptyState = <Data, Failure>({ data }: FetchState<Data, Failure>): FetchState<Data, Failure> => {
  let emptyData: unknown = {};
  if (typeof data === 'string') emptyData = '';
  if (Array.isArray(data)) emptyData = [];
  return { data: emptyData as Data, fetching: false, fetched: false, error: null };
};

/** Requests that were sent with `preloadRequest`. The first screen that needs one of them doesn't send it again. */
const preloadedRequests = new WeakSet<object>();

/** Sends a request before its screen opens, so that the screen can show the data sooner. */
export function preloadRequest<Query extends object, Data, Failure>(
  request: ScreenRequest<Query, Data, Failure>,
  query: Query,
  dispatch: Dispatch,
) {
  preloadedRequests.add(request);
  dispatch(request.init(query));
  dispatch(request.start(query));
}

/**
 * Returns the last response to the screen's own query, even if another screen has replaced it in the slice. For
 * example, a product page can open another product on top of it. Both pages share a slice, but each keeps its own
 * response.
 */
function useLastResponseForQuery<Data, Failure>(slice: FetchState<Data, Failure>, query: object | undefined) {
  const queryText = JSON.stringify(query);
  const isForThisQuery = isResponseFor(slice, query);
  const latest = { queryText, response: isForThisQuery ? slice : createEmptyState(slice) };
  const [lastOwn, setLastOwn] = useState(latest);
  const hasNewQuery = lastOwn.queryText !== queryText;
  const hasNewResponse = isForThisQuery && lastOwn.response !== slice;
  // Set the state while rendering, not in an effect. Otherwise, the old response would be shown for a moment.
  if (hasNewQuery || hasNewResponse) setLastOwn(latest);
  return lastOwn.response;
}

interface RequestResult<Data, Failure> extends FetchState<Data, Failure> {
  /**
   * Type of the action that sent the request, while the visible screen waits for the response. In development, the app
   * warns if no response arrives.
   */
  pendingActionType?: string;
  /** Sends the request again. */
  retry: () => void;
}

/**
 * Loads the data that a screen shows, and returns it with the progress of the request. While `query` is undefined, no
 * request is sent.
 *
 * If the data is missing, belongs to another query or couldn't be loaded, the request is sent whenever the shopper
 * opens the screen or goes back to it. `reload` decides when data that is already loaded is loaded again:
 * - `never`: not at all, because it hardly changes
 * - `onFirstVisit`: when a new screen opens, and when the query changes
 * - `onEveryVisit`: also when the shopper goes back to the screen, or returns to the app after a long absence
 */
export function useRequest<Query extends object, Data, Failure>(
  request: ScreenRequest<Query, Data, Failure>,
  query?: Query,
  { reload = 'onFirstVisit' }: { reload?: 'never' | 'onFirstVisit' | 'onEveryVisit' } = {},
): RequestResult<Data, Failure> {
  const { init, start, read } = request;
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const response = useLastResponseForQuery(
    useSelector((state: RootState) => read(state, query)),
    query,
  );
  const queryText = JSON.stringify(query);
  const lastRequestedQuery = useRef<string>(undefined);
  const reloadsOnEveryVisit = reload === 'onEveryVisit';
  const reloadsOnFirstVisit = reload === 'onFirstVisit';

  const sendRequest = () => {
    if (!query) return;
    lastRequestedQuery.current = queryText;
    dispatch(init(query));
    dispatch(start(query));
  };

  const loadOnVisit = useEffectEvent(() => {
    const slice = read(getState(), query);
    const wasPreloaded = preloadedRequests.delete(request);
    if (wasPreloaded) lastRequestedQuery.current = queryText;
    const hasNewQuery = lastRequestedQuery.current !== queryText;
    const mustReload = reloadsOnEveryVisit || (reloadsOnFirstVisit && hasNewQuery);
    const hasUsableData = !slice.error && isResponseFor(slice, query);
    if (mustReload || !hasUsableData) sendRequest();
  });
  useEffect(() => {
    if (isFocused) loadOnVisit();
  }, [isFocused, queryText]);

  useRefreshAfterAbsence(() => {
    const slice = read(getState(), query);
    if (query && (reloadsOnEveryVisit || slice.error)) refreshInBackground(dispatch, slice, start(query));
  });

  // If other code has cancelled the request or reset its slice, send the request again.
  const isNotRequested = !response.fetching && !response.fetched;
  const sendIfNotRequested = useEffectEvent(() => {
    // Check the store again, because `loadOnVisit` may have sent the request just now.
    const { fetching, fetched } = read(getState(), query);
    if (!fetching && !fetched) sendRequest();
  });
  useEffect(() => {
    if (isFocused && isNotRequested) sendIfNotRequested();
  }, [isFocused, isNotRequested, queryText]);

  const willBeRequested = !!query && isNotRequested;
  const fetching = response.fetching || willBeRequested;
  const isWaiting = isFocused && fetching && !!query;
  return {
    ...response,
    fetching,
    pendingActionType: isWaiting ? start(query).type : undefined,
    retry: sendRequest,
  };
}

interface SubmitResult<Query, Data, Failure> extends FetchState<Data, Failure> {
  /** True while the component's own submission is running. Use this to show a spinner. */
  isSubmitting: boolean;
  /**
   * True while any component's submission of this request is running. Use this to disable the button of a form that
   * must not be sent twice.
   */
  fetching: boolean;
  send(values: Query): void;
  /** Discards the response to the last submission, for example because the shopper has changed the form. */
  clearResponse(): void;
}

/**
 * Sends a form or something else that the shopper submits, and returns the response to it. Ignores the responses to
 * other components that use the same request. Calls `onResponse` once for each response or error.
 */
export function useSubmit<Query, Data, Failure>(
  { init, start, read }: ScreenRequest<Query, Data, Failure>,
  onResponse?: (response: FetchState<Data, Failure>) => void,
): SubmitResult<Query, Data, Failure> {
  const dispatch = useDispatch();
  const slice = useSelector((state: RootState) => read(state));
  const senderId = useId();
  /** A new object for each submission, so that the effect below runs again. Undefined if the response was discarded. */
  const [submission, setSubmission] = useState<object>();
  const isOwnRequest = !!submission && slice.senderId === senderId;
  const response = isOwnRequest && slice.fetched ? slice : createEmptyState(slice);

  const callOnResponse = useEffectEvent(() => onResponse?.(response));
  useEffect(() => {
    if (response.fetched) callOnResponse();
  }, [submission, response.fetched]);

  // Without a sender's id, other code has reset the slice, and no submission is running.
  const isAnyComponentSubmitting = slice.fetching && slice.senderId !== undefined;
  return {
    ...response,
    isSubmitting: isOwnRequest && slice.fetching,
    fetching: isAnyComponentSubmitting,
    send(values) {
      setSubmission({});
      dispatch({ ...init(), senderId });
      dispatch(start(values));
    },
    clearResponse: () => setSubmission(undefined),
  };
}
