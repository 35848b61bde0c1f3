/** The phone's own files, encrypted with a random key that is made once and held by the phone's vault. */
import { getRandomBytes } from 'expo-crypto';
import * as SecureStore from 'expo-secure-store';
import { createMMKV, deleteMMKV, type MMKV } from 'react-native-mmkv';
import { inFront } from '../inFront';
import type { TextStorage } from './types';

const STORAGE_ID = 'shop';
const KEY_ENTRY = 'files_key';
/** A push may wake the app while an iPhone is locked. */
const READABLE_WHILE_LOCKED = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

function createEncryptionKey() {
  // Another phone's backup brings its files, but not their key.
  deleteMMKV(STORAGE_ID);
  return Array.from(getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

async function openStorage() {
  let encryptionKey = await SecureStore.getItemAsync(KEY_ENTRY);
  if (!encryptionKey) {
    encryptionKey = createEncryptionKey();
    await SecureStore.setItemAsync(KEY_ENTRY, encryptionKey, READABLE_WHILE_LOCKED);
  }
  return createMMKV({ id: STORAGE_ID, encryptionKey, encryptionType: 'AES-256' });
}

let openingStorage: Promise<MMKV> | undefined;

/**
 * A phone not unlocked since its start may wake the app too, and refuses the key: it is asked again once the shopper
 * has the app before them, and whoever reads or writes waits until then.
 */
function getStorage() {
  openingStorage ??= openStorage()
    .catch(() => inFront().then(openStorage))
    .catch((error) => {
      openingStorage = undefined;
      throw error;
    });
  return openingStorage;
}

/** What couldn't be read. Whoever took it for empty must not write over what is there. */
const unreadableKeys = new Set<string>();

export const textStorage: TextStorage = {
  async read(key) {
    try {
      const text = (await getStorage()).getString(key);
      unreadableKeys.delete(key);
      return text;
    } catch (error) {
      unreadableKeys.add(key);
      throw error;
    }
  },
  async write(key, text) {
    const texts = await getStorage();
    if (unreadableKeys.has(key) && texts.contains(key))
      throw new Error('Nobody knows what this would replace');
    texts.set(key, text);
  },
  keys: async () => (await getStorage()).getAllKeys(),
  async remove(key) {
    (await getStorage()).remove(key);
    unreadableKeys.delete(key);
  },
};
