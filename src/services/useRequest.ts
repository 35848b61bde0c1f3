/** Hooks that connect a screen to the backend: `useRequest` loads what it shows, `useSubmit` sends what it submits. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch, UnknownAction } from 'redux';
import type { RootState } from '@/shell/store/reducers';
import { refreshInBackground } from './backgroundRefresh/refreshInBackground';
import { useRefreshAfterAbsence } from './backgroundRefresh/useRefreshAfterAbsence';
import { type FetchState, isForQuery } from './slices/requestSlice';

/** A request as the hooks need it: its action creators and a selector for its slice. Each feature exports its own. */
export interface ScreenRequest<Query, Data, Failure> {
  init(query?: Query): UnknownAction;
  start(query: Query): UnknownAction;
  read(state: RootState, query?: Query): FetchState<Data, Failure>;
}

/** Returns the state of a slice that has no response yet. Its data is empty, but of the same type as the given data. */
const createEmptyState = <Data, Failure>({ data }: FetchState<Data, Failure>): FetchState<Data, Failure> => {
  let emptyData: unknown = {};
  if (typeof data === 'string') emptyData = '';
  if (Array.isArray(data)) emptyData = [];
  return { data: emptyData as Data, fetching: false, fetched: false, error: null };
};

/** Requests that were started before their screen opened. The first screen that needs one doesn't send it again. */
const preloadedRequests = new WeakSet<object>();

/** Starts a request before its screen opens, so that the screen has its data sooner. */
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
 * Returns the response to the screen's own query, and keeps it when another screen takes over the slice. Screens of the
 * same kind share a slice, so a product page would otherwise show the product of a page that was opened on top of it.
 */
function useResponseToQuery<Data, Failure>(slice: FetchState<Data, Failure>, query: object | undefined) {
  const queryText = JSON.stringify(query);
  const isOwnSlice = isForQuery(slice, query);
  const latest = { queryText, state: isOwnSlice ? slice : createEmptyState(slice) };
  const [shown, setShown] = useState(latest);
  const isQueryNew = shown.queryText !== queryText;
  const isStateNew = isOwnSlice && shown.state !== slice;
  // Set the state while rendering. In an effect, it would change too late, and the old response would be shown briefly.
  if (isQueryNew || isStateNew) setShown(latest);
  return shown.state;
}

interface RequestResult<Data, Failure> extends FetchState<Data, Failure> {
  /** Type of the action whose response the visible screen is waiting for. Developers get a warning if none arrives. */
  pendingActionType?: string;
  /** Sends the request again. */
  retry: () => void;
}

/**
 * Loads the data that a screen shows, and returns it with the request's progress. Whenever the shopper comes to the
 * screen, the request is sent again if the data is missing, belongs to another query or couldn't be loaded. Without a
 * query, nothing is requested yet.
 *
 * `reload` says when to load data again that is already there:
 * - `never`: not at all, because it hardly changes
 * - `onOpen`: once for each screen that opens, and when its query changes
 * - `onVisit`: each time the shopper comes to the screen, also by going back or after a long time away from the app
 */
export function useRequest<Query extends object, Data, Failure>(
  request: ScreenRequest<Query, Data, Failure>,
  query?: Query,
  reload: 'never' | 'onOpen' | 'onVisit' = 'onOpen',
): RequestResult<Data, Failure> {
  const { init, start, read } = request;
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const response = useResponseToQuery(
    useSelector((state: RootState) => read(state, query)),
    query,
  );
  const queryText = JSON.stringify(query);
  const lastRequestedQuery = useRef<string>(undefined);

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
    const isNewForScreen = lastRequestedQuery.current !== queryText;
    const mustReload = reload === 'onVisit' || (reload === 'onOpen' && isNewForScreen);
    if (mustReload || slice.error || !isForQuery(slice, query)) sendRequest();
  });
  useEffect(() => {
    if (isFocused) loadOnVisit();
  }, [isFocused, queryText]);

  useRefreshAfterAbsence(() => {
    const slice = read(getState(), query);
    if (query && (reload === 'onVisit' || slice.error)) refreshInBackground(dispatch, slice, start(query));
  });

  // The data is also missing after a cancelled request.
  const isMissing = !response.fetching && !response.fetched;
  const loadIfMissing = useEffectEvent(() => {
    const { fetching, fetched } = read(getState(), query);
    if (!fetching && !fetched) sendRequest();
  });
  useEffect(() => {
    if (isFocused && isMissing) loadIfMissing();
  }, [isFocused, isMissing, queryText]);

  const fetching = response.fetching || (!!query && isMissing);
  const isWaiting = isFocused && fetching && !!query;
  return {
    ...response,
    fetching,
    pendingActionType: isWaiting ? start(query).type : undefined,
    retry: sendRequest,
  };
}

interface SubmitResult<Query, Data, Failure> extends FetchState<Data, Failure> {
  /** The component's own submission is running, so it can show a spinner. */
  isSubmitting: boolean;
  /**
   * Any submission of this request is running, also one of another component or one whose response was discarded. A
   * form that mustn't be sent twice disables its button meanwhile.
   */
  fetching: boolean;
  send(values: Query): void;
  /** Discards the response to the last submission, for example when the shopper changes the form. */
  clearResponse(): void;
}

/**
 * Sends what the shopper submits, such as a form. Returns the response to the component's own last submission, not to
 * those of other components that use the same request. Calls `onResponse` once for each response or error.
 */
export function useSubmit<Query, Data, Failure>(
  { init, start, read }: ScreenRequest<Query, Data, Failure>,
  onResponse?: (response: FetchState<Data, Failure>) => void,
): SubmitResult<Query, Data, Failure> {
  const dispatch = useDispatch();
  const slice = useSelector((state: RootState) => read(state));
  const senderId = useId();
  /** A new object for each submission, undefined after its response was discarded. */
  const [submission, setSubmission] = useState<object>();
  const isOwnSlice = !!submission && slice.senderId === senderId;
  const response = isOwnSlice && slice.fetched ? slice : createEmptyState(slice);

  const reportResponse = useEffectEvent(() => onResponse?.(response));
  useEffect(() => {
    if (response.fetched) reportResponse();
  }, [submission, response.fetched]);

  return {
    ...response,
    isSubmitting: isOwnSlice && slice.fetching,
    fetching: slice.fetching && slice.senderId !== undefined,
    send(values) {
      setSubmission({});
      dispatch({ ...init(), senderId });
      dispatch(start(values));
    },
    clearResponse: () => setSubmission(undefined),
  };
}
