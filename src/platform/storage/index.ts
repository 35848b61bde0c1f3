/** The phone's own files, encrypted with a random key that is made once and held by the phone's vault. */
import { getRandomBytes } from 'expo-crypto';
import * as SecureStore from 'expo-secure-store';
import { createMMKV, deleteMMKV, type MMKV } from 'react-native-mmkv';
import { inFront } from '../inFront';
import type { TextStorage } from './types';

const FILES = 'shop';
const VAULT_ENTRY = 'files_key';
/** A push may wake the app while an iPhone is locked. */
const WHILE_LOCKED = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

function newKey() {
  // Another phone's backup brings its files, but not their key.
  deleteMMKV(FILES);
  return Array.from(getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

async function open() {
  let encryptionKey = await SecureStore.getItemAsync(VAULT_ENTRY);
  if (!encryptionKey) {
    encryptionKey = newKey();
    await SecureStore.setItemAsync(VAULT_ENTRY, encryptionKey, WHILE_LOCKED);
  }
  return createMMKV({ id: FILES, encryptionKey, encryptionType: 'AES-256' });
}

let files: Promise<MMKV> | undefined;

/**
 * A phone not unlocked since its start may wake the app too, and refuses the key: it is asked again once the shopper
 * has the app before them, and whoever reads or writes waits until then.
 */
function opened() {
  files ??= open()
    .catch(() => inFront().then(open))
    .catch((error) => {
      files = undefined;
      throw error;
    });
  return files;
}

/** What couldn't be read. Whoever took it for empty must not write over what is there. */
const unread = new Set<string>();

export const textStorage: TextStorage = {
  async read(key) {
    try {
      const text = (await opened()).getString(key);
      unread.delete(key);
      return text;
    } catch (error) {
      unread.add(key);
      throw error;
    }
  },
  async write(key, text) {
    const texts = await opened();
    if (unread.has(key) && texts.contains(key)) throw new Error('Nobody knows what this would replace');
    texts.set(key, text);
  },
  keys: async () => (await opened()).getAllKeys(),
  async remove(key) {
    (await opened()).remove(key);
    unread.delete(key);
  },
};
