import { useSyncExternalStore } from 'react';
import type { createObservable } from './observable';

/** Returns the current value, and renders the component again whenever the value changes. */
export const useObservable = <Value>(observable: ReturnType<typeof createObservable<Value>>) =>
  useSyncExternalStore(observable.subscribe, observable.get);
