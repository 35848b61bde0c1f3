import { useSyncExternalStore } from 'react';
import type { createChannel } from './channel';

/** Returns the current value, and renders the component again whenever the value changes. */
export const useChannel = <Value>(observable: ReturnType<typeof createChannel<Value>>) =>
  useSyncExternalStore(observable.subscribe, observable.get);
