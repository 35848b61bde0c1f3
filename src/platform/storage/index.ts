/** Stores texts in an encrypted file. The encryption key is random, and the phone's secure storage keeps it. */
import { getRandomBytes } from 'expo-crypto';
import * as SecureStore from 'expo-secure-store';
import { createMMKV, deleteMMKV, type MMKV } from 'react-native-mmkv';
import { waitUntilActive } from '../waitUntilActive';
import type { TextStorage } from './types';

const STORAGE_ID = 'shop';
const KEY_ENTRY = 'files_key';
/** Makes the key readable while an iPhone is locked, because a push message may start the app then. */
const READABLE_WHILE_LOCKED = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

const createEncryptionKey = () =>
  Array.from(getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');

async function openStorage() {
  let encryptionKey = await SecureStore.getItemAsync(KEY_ENTRY);
  if (!encryptionKey) {
    // If the app was restored from another phone's backup, there is an old file, but no key for it.
    deleteMMKV(STORAGE_ID);
    encryptionKey = createEncryptionKey();
    await SecureStore.setItemAsync(KEY_ENTRY, encryptionKey, READABLE_WHILE_LOCKED);
  }
  return createMMKV({ id: STORAGE_ID, encryptionKey, encryptionType: 'AES-256' });
}

let openingStorage: Promise<MMKV> | undefined;

/**
 * Opens the file once. After a restart, a phone may start the app before the shopper has unlocked the phone. The key
 * isn't readable then, so all reads and writes wait until the shopper opens the app.
 */
function getStorage() {
  openingStorage ??= openStorage()
    .catch(() => waitUntilActive().then(openStorage))
    .catch((error) => {
      openingStorage = undefined;
      throw error;
    });
  return openingStorage;
}

/**
 * Keys whose texts couldn't be read. These texts must not be overwritten, because the app may have continued as if they
 * didn't exist.
 */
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
    const hasUnreadText = unreadableKeys.has(key) && texts.contains(key);
    if (hasUnreadText) throw new Error("The stored text couldn't be read, so it isn't replaced");
    texts.set(key, text);
  },
  keys: async () => (await getStorage()).getAllKeys(),
  async remove(key) {
    (await getStorage()).remove(key);
    unreadableKeys.delete(key);
  },
};
