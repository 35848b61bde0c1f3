import type { TextStorage } from '@/platform/storage/types';

/** What the app has stored. It's still there when a test starts the app again. */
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
