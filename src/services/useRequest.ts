/** What a screen needs of the services: asked for, waited for, and asked for again. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { UnknownAction } from 'redux';
import type { RootState } from '@/shell/store/reducers';
import { type FetchState, isSameQuery } from './slices/requestSlice';

/** A feature's state names each request that its screens make. */
export interface ScreenRequest<Query, Data, Failure> {
  init(query?: Query): UnknownAction;
  start(query: Query): UnknownAction;
  /** Finds the request's slice. */
  read(state: RootState, query?: Query): FetchState<Data, Failure>;
}

/** Screens of one kind share a slice. Each sees the answer to its own query only, also while another covers it. */
function useOwnAnswer<Data, Failure>(held: FetchState<Data, Failure>, query: object | undefined) {
  const text = JSON.stringify(query);
  const { data } = held;
  const none: typeof held = {
    data: (typeof data === 'string' ? '' : Array.isArray(data) ? [] : {}) as Data,
    fetching: false,
    fetched: false,
    error: null,
  };
  const isOwn = isSameQuery(held.query, query);
  const [own, setOwn] = useState({ text, answer: isOwn ? held : none });
  if (own.text !== text || (isOwn && own.answer !== held)) setOwn({ text, answer: isOwn ? held : none });
  return own.answer;
}

/**
 * Asks for what a screen shows: when the screen comes, when the query changes, and whenever the shopper looks at it and
 * the answer was dropped, refused or never asked for. Without a query it waits for one. `anew` says when to ask for
 * what is there: never, for each new screen, or at each return to one as well.
 */
export function useRequest<Query extends object, Data, Failure>(
  { init, start, read }: ScreenRequest<Query, Data, Failure>,
  query?: Query,
  anew: 'never' | 'screen' | 'visit' = 'screen',
) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const answer = useOwnAnswer(
    useSelector((state: RootState) => read(state, query)),
    query,
  );
  const text = JSON.stringify(query);
  const asked = useRef<string>(undefined);

  const retry = () => {
    if (!query) return;
    asked.current = text;
    dispatch(init(query));
    dispatch(start(query));
  };

  const look = useEffectEvent(() => {
    const { error, query: last } = read(getState(), query);
    const isDue = anew === 'visit' || (anew === 'screen' && asked.current !== text);
    if (isDue || error || !isSameQuery(last, query)) retry();
  });
  useEffect(() => {
    if (isFocused) look();
  }, [isFocused, text]);

  const isMissing = !answer.fetching && !answer.fetched;
  const fill = useEffectEvent(() => {
    const { fetching, fetched } = read(getState(), query);
    if (!fetching && !fetched) retry();
  });
  useEffect(() => {
    if (isFocused && isMissing) fill();
  }, [isFocused, isMissing, text]);

  return { ...answer, fetching: answer.fetching || (!!query && isMissing), retry };
}

/** The same for what a shopper sends: a form, a choice. It may be secret, so the store doesn't keep it. */
export function useSend<Query, Data, Failure>({ init, start, read }: ScreenRequest<Query, Data, Failure>) {
  const dispatch = useDispatch();
  const answer = useSelector((state: RootState) => read(state));
  const send = (query: Query) => {
    dispatch(init());
    dispatch(start(query));
  };
  return { ...answer, send };
}
