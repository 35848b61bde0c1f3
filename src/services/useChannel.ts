import { useSyncExternalStore } from 'react';
import type { createChannel } from './channel';

/** Returns the channel's value, and renders the component again whenever it changes. */
export const useChannel = <Value>(channel: ReturnType<typeof createChannel<Value>>) =>
  useSyncExternalStore(channel.subscribe, channel.get);
