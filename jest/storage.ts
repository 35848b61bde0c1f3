import type { TextStorage } from '@/platform/storage/types';

/** The phone's storage in a test: what is written here is what a restart would find. */
export const stored = new Map<string, string>();

export const textStorage: TextStorage = {
  read: async (key) => stored.get(key),
  write: async (key, text) => {
    stored.set(key, text);
  },
  keys: async () => [...stored.keys()],
  remove: async (key) => {
    stored.delete(key);
  },
};
