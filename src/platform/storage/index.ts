/** The phone's own files, encrypted with a random key that is made once and held by the phone's vault. */
import { getRandomBytes } from 'expo-crypto';
import * as SecureStore from 'expo-secure-store';
import { createMMKV, type MMKV } from 'react-native-mmkv';
import type { TextStorage } from './types';

const VAULT_ENTRY = 'storage_key';

async function open() {
  let encryptionKey = await SecureStore.getItemAsync(VAULT_ENTRY);
  if (!encryptionKey) {
    encryptionKey = Array.from(getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
    await SecureStore.setItemAsync(VAULT_ENTRY, encryptionKey);
  }
  return createMMKV({ id: 'shop', encryptionKey, encryptionType: 'AES-256' });
}

let files: Promise<MMKV> | undefined;

/** A vault that fails to open, as on a phone not unlocked since its start, is asked again the next time. */
function opened() {
  files ??= open().catch((error) => {
    files = undefined;
    throw error;
  });
  return files;
}

export const textStorage: TextStorage = {
  read: async (key) => (await opened()).getString(key),
  write: async (key, text) => (await opened()).set(key, text),
  keys: async () => (await opened()).getAllKeys(),
  remove: async (key) => {
    (await opened()).remove(key);
  },
};
