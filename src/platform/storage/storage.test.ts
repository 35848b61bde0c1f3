import type { SecureStoreOptions } from 'expo-secure-store';
import type { AppStateStatus } from 'react-native';
import type { Configuration } from 'react-native-mmkv';
import type { TextStorage } from './types';

/** Simulates the phone's secure storage and its files. They outlive `startApp`, which loads the tested module again. */
const mockVault = {
  entries: new Map<string, { value: string; isOpenWhileLocked: boolean }>(),
  isLocked: false,
  /** Whether the phone hasn't been unlocked since its last restart. */
  isSealed: false,
};
const mockFiles = { key: '', texts: new Map<string, string>() };

jest.mock('expo-secure-store', () => ({
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 1,
  getItemAsync: async (name: string) => {
    const entry = mockVault.entries.get(name);
    if (mockVault.isSealed || (entry && mockVault.isLocked && !entry.isOpenWhileLocked)) {
      throw new Error('User interaction is not allowed');
    }
    return entry?.value ?? null;
  },
  setItemAsync: async (name: string, value: string, options?: SecureStoreOptions) => {
    mockVault.entries.set(name, { value, isOpenWhileLocked: options?.keychainAccessible === 1 });
  },
}));
jest.mock('react-native-mmkv', () => ({
  createMMKV: ({ encryptionKey = '' }: Configuration) => {
    // The library refuses keys of more than 32 characters.
    if (!encryptionKey || encryptionKey.length > 32) throw new Error('Unfit key');
    mockFiles.key ||= encryptionKey;
    if (mockFiles.key !== encryptionKey) throw new Error('Unreadable files');
    const { texts } = mockFiles;
    return {
      getString: (key: string) => texts.get(key),
      contains: (key: string) => texts.has(key),
      set: (key: string, text: string) => texts.set(key, text),
      remove: (key: string) => texts.delete(key),
    };
  },
  deleteMMKV: () => {
    mockFiles.key = '';
    mockFiles.texts.clear();
  },
}));

function startApp(state: AppStateStatus = 'active'): TextStorage {
  jest.resetModules();
  (require('react-native') as typeof import('react-native')).AppState.currentState = state;
  return (require('./index') as typeof import('./')).textStorage;
}

function bringAppToFront() {
  const { AppState } = require('react-native') as typeof import('react-native');
  for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener('active');
}

beforeEach(() => {
  mockVault.entries.clear();
  mockVault.isLocked = false;
  mockVault.isSealed = false;
  mockFiles.key = '';
  mockFiles.texts.clear();
});

test('texts can be read after a restart, even if the first two were written at the same time', async () => {
  const storage = startApp();
  await Promise.all([storage.write('city', 'Kochi'), storage.write('pincode', '682036')]);
  // A push may start the app while the phone is locked.
  mockVault.isLocked = true;
  const storageAfterRestart = startApp();
  expect([await storageAfterRestart.read('city'), await storageAfterRestart.read('pincode')]).toEqual([
    'Kochi',
    '682036',
  ]);
});

async function storeAndRestartPhone() {
  await startApp().write('city', 'Kochi');
  mockVault.isSealed = true;
}

test("before the phone's first unlock, reads and writes wait until the app is opened", async () => {
  await storeAndRestartPhone();
  const storage = startApp('background');
  const onResult = jest.fn();
  const city = storage.read('city').then(onResult);
  const written = storage.write('pincode', '682036').then(onResult);
  await new Promise(setImmediate);
  expect(onResult).not.toHaveBeenCalled();

  mockVault.isSealed = false;
  bringAppToFront();
  await Promise.all([city, written]);
  expect(onResult.mock.calls).toEqual([['Kochi'], []]);
});

test("if a text can't be read, it isn't overwritten until it has been read", async () => {
  await storeAndRestartPhone();
  const storage = startApp();
  await expect(storage.read('city')).rejects.toThrow();
  await expect(storage.read('pincode')).rejects.toThrow();

  mockVault.isSealed = false;
  await expect(storage.write('city', 'Pune')).rejects.toThrow();
  // There is no text under this key yet, so it can be written.
  await storage.write('pincode', '682036');
  expect(await storage.read('city')).toBe('Kochi');
  await storage.write('city', 'Pune');
  expect(await storage.read('city')).toBe('Pune');
});

test("if the app was restored from another phone's backup, it starts with an empty storage", async () => {
  await startApp().write('city', 'Kochi');
  mockVault.entries.clear();
  const storage = startApp();
  expect(await storage.read('city')).toBeUndefined();
  await storage.write('city', 'Pune');
  expect(await startApp().read('city')).toBe('Pune');
});
