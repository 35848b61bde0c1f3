import type { Configuration } from 'react-native-mmkv';
import type { TextStorage } from './types';

/** The phone's vault and files. A start of the app loads the module anew. */
const mockVault = { entries: new Map<string, string>(), isLocked: false };
const mockFiles = new Map<string, Map<string, string>>();

jest.mock('expo-secure-store', () => ({
  getItemAsync: async (name: string) => {
    if (mockVault.isLocked) throw new Error('User interaction is not allowed');
    return mockVault.entries.get(name) ?? null;
  },
  setItemAsync: async (name: string, value: string) => {
    mockVault.entries.set(name, value);
  },
}));
jest.mock('react-native-mmkv', () => ({
  createMMKV: ({ encryptionKey = '' }: Configuration) => {
    // Longer keys are refused.
    if (!encryptionKey || encryptionKey.length > 32) throw new Error('Unfit key');
    const texts = mockFiles.get(encryptionKey) ?? new Map<string, string>();
    mockFiles.set(encryptionKey, texts);
    return {
      getString: (key: string) => texts.get(key),
      set: (key: string, text: string) => texts.set(key, text),
      remove: (key: string) => texts.delete(key),
    };
  },
}));

function start(): TextStorage {
  jest.resetModules();
  return (require('./index') as typeof import('./')).textStorage;
}

beforeEach(() => {
  mockVault.entries.clear();
  mockFiles.clear();
});

test('what was written is there after a restart, also when the first uses came together', async () => {
  const storage = start();
  await Promise.all([storage.write('city', 'Kochi'), storage.write('pincode', '682036')]);
  const after = start();
  expect([await after.read('city'), await after.read('pincode')]).toEqual(['Kochi', '682036']);
});

test('a locked vault costs no more than the attempt', async () => {
  await start().write('city', 'Kochi');
  mockVault.isLocked = true;
  const storage = start();
  await expect(storage.read('city')).rejects.toThrow();
  mockVault.isLocked = false;
  expect(await storage.read('city')).toBe('Kochi');
});
