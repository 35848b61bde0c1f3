import type { TextStorage } from '@/platform/storage/types';

/** Texts that the app has stored, by their key. They stay when a test starts the app again. */
export const storedTexts = new Map<string, string>();

export const textStorage: TextStorage = {
  read: async (key) => storedTexts.get(key),
  write: async (key, text) => {
    storedTexts.set(key, text);
  },
  keys: async () => [...storedTexts.keys()],
  remove: async (key) => {
    storedTexts.delete(key);
  },
};
