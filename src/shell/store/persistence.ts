/** Keeps chosen slices over a restart, in one stored record. */
import { AppState } from 'react-native';
import type { Reducer, Store, UnknownAction } from 'redux';
import { getItem, setItem } from '@/services/storage';

const RESTORE = 'persistence/RESTORE';

/** A storage that hangs must not keep the app from starting. Behind a locked screen nobody waits for that. */
const PATIENCE = 5000;
/** Changes that come together are written together. */
const WRITE_DELAY = 100;

/** A stored slice takes the place of the current one as a whole, even of one that has changed meanwhile. */
export const restorable =
  <State extends object>(reducer: Reducer<State, UnknownAction>): Reducer<State, UnknownAction> =>
  (state, action) =>
    action.type === RESTORE && state
      ? { ...state, ...(action.payload as Partial<State>) }
      : reducer(state, action);

export interface Persistor {
  /** Whether the app may be drawn: the record has been read, or can't be read in time. */
  isReady(): boolean;
  /** Calls back once, when the app may be drawn. */
  whenReady(callback: () => void): () => void;
}

export function persist<State extends object>(
  store: Store<State>,
  key: string,
  slices: readonly (keyof State & string)[],
): Persistor {
  let ready = false;
  const waiting = new Set<() => void>();
  const open = () => {
    clearInterval(timer);
    ready = true;
    for (const callback of waiting) callback();
    waiting.clear();
  };

  const chosen = (state: State) => Object.fromEntries(slices.map((slice) => [slice, state[slice]]));

  function keepWriting() {
    let written = store.getState();
    let planned: ReturnType<typeof setTimeout> | undefined;
    store.subscribe(() => {
      const state = store.getState();
      if (planned || slices.every((slice) => state[slice] === written[slice])) return;
      planned = setTimeout(() => {
        planned = undefined;
        written = store.getState();
        void setItem(key, chosen(written));
      }, WRITE_DELAY);
    });
  }

  const timer = setInterval(() => AppState.currentState !== 'background' && open(), PATIENCE);
  void getItem<Partial<State>>(key).then((record) => {
    const known = slices.filter((slice) => record?.[slice] !== undefined);
    if (known.length > 0) {
      const payload = Object.fromEntries(known.map((slice) => [slice, (record as State)[slice]]));
      store.dispatch({ type: RESTORE, payload });
    }
    // Only now: what the first steps changed must not overwrite a record that is still being read.
    keepWriting();
    open();
  });

  return {
    isReady: () => ready,
    whenReady(callback) {
      if (ready) callback();
      else waiting.add(callback);
      return () => {
        waiting.delete(callback);
      };
    },
  };
}
