import { useSyncExternalStore } from 'react';
import type { createChannel } from './channel';

/** Draws anew whenever the channel's value changes. */
export const useChannel = <Value>(channel: ReturnType<typeof createChannel<Value>>) =>
  useSyncExternalStore(channel.subscribe, channel.get);
