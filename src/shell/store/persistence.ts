/** Stores some slices on the phone, and restores them at the next start. */
import { AppState } from 'react-native';
import type { Reducer, Store, UnknownAction } from 'redux';
import { readStoredRecord, storeRecord } from '@/services/storage';

const RESTORE = 'persistence/RESTORE';

/** If the stored slices can't be read within this time, the app starts without them. */
const MAX_READ_TIME_MS = 5000;
/** Changes within this time are saved together. */
const WRITE_DELAY_MS = 100;

/**
 * Lets a reducer restore the stored slices. They replace the current slices, even if these have changed since the
 * start.
 */
export const withRestore =
  <State extends object>(reducer: Reducer<State, UnknownAction>): Reducer<State, UnknownAction> =>
  (state, action) =>
    action.type === RESTORE && state
      ? { ...state, ...(action.payload as Partial<State>) }
      : reducer(state, action);

const pickSlices = <State extends object>(state: State, slices: readonly (keyof State & string)[]) =>
  Object.fromEntries(slices.map((slice) => [slice, state[slice]]));

/** Saves the chosen slices shortly after one of them has changed. */
function saveSlicesOnChange<State extends object>(
  store: Store<State>,
  key: string,
  slices: readonly (keyof State & string)[],
) {
  let storedState = store.getState();
  let writeTimer: ReturnType<typeof setTimeout> | undefined;
  store.subscribe(() => {
    const state = store.getState();
    const hasChanged = slices.some((slice) => state[slice] !== storedState[slice]);
    if (writeTimer || !hasChanged) return;
    writeTimer = setTimeout(() => {
      writeTimer = undefined;
      storedState = store.getState();
      void storeRecord(key, pickSlices(storedState, slices));
    }, WRITE_DELAY_MS);
  });
}

export interface Persistor {
  /** Whether the app may start: the stored slices have been restored, or couldn't be read in time. */
  isReady(): boolean;
  /** Calls back once, when the app may start. Returns a function that cancels this. */
  whenReady(callback: () => void): () => void;
}

/** Restores the chosen slices from the storage, and then saves them whenever they change. */
export function restoreAndPersist<State extends object>(
  store: Store<State>,
  key: string,
  slices: readonly (keyof State & string)[],
): Persistor {
  let isReady = false;
  const readyCallbacks = new Set<() => void>();
  const setReady = () => {
    clearInterval(readTimer);
    isReady = true;
    for (const callback of readyCallbacks) callback();
    readyCallbacks.clear();
  };

  // If the storage doesn't respond in time, start without the stored slices. They are restored as soon as it responds,
  // even if the app is already running, because a signed-in shopper would otherwise remain a guest.
  const readTimer = setInterval(() => {
    // In the background, wait longer: the phone may be locked, and the shopper isn't waiting for the app.
    if (AppState.currentState !== 'background') setReady();
  }, MAX_READ_TIME_MS);
  void readStoredRecord<Partial<State>>(key).then((record) => {
    const storedSlices = slices.filter((slice) => record?.[slice] !== undefined);
    if (storedSlices.length > 0) {
      const payload = pickSlices(record as State, storedSlices);
      store.dispatch({ type: RESTORE, payload });
    }
    // Don't save changes before this point, because they would overwrite the stored slices before these have been read.
    saveSlicesOnChange(store, key, slices);
    setReady();
  });

  return {
    isReady: () => isReady,
    whenReady(callback) {
      if (isReady) callback();
      else readyCallbacks.add(callback);
      return () => {
        readyCallbacks.delete(callback);
      };
    },
  };
}
