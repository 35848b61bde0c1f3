/**
 * Stores the session, the cart's id, the delivery location and a few preferences on the phone, as JSON. Only
 * `getKeyOrThrow` throws. The other functions log an error and return an empty value or false.
 */
import { logFailure } from '@/platform/log';
import { textStorage } from '@/platform/storage';

async function read<Value, Empty>(key: string, emptyValue: Empty, kind: string): Promise<Value | Empty> {
  try {
    const text = await textStorage.read(key);
    return text === undefined ? emptyValue : (JSON.parse(text) as Value);
  } catch (error) {
    logFailure(`Error in fetching ${kind}`, error);
    return emptyValue;
  }
}

async function write(key: string, value: unknown, kind: string) {
  try {
    await textStorage.write(key, JSON.stringify(value));
    return true;
  } catch (error) {
    logFailure(`Error in storing ${kind}`, error);
    return false;
  }
}

/** Reads a single value: a token, an id, a flag. Returns an empty text if it is missing or unreadable. */
export const getKey = <Value = string>(key: string) => read<Value, ''>(key, '', 'key');
/** Returns whether the value was stored. A phone's storage may be full. */
export const setKey = (key: string, value: unknown) => write(key, value, 'key');

/** Reads a single value. Returns undefined if it is missing, and throws if the storage can't be read. */
export async function getKeyOrThrow<Value = string>(key: string): Promise<Value | undefined> {
  const text = await textStorage.read(key);
  return text === undefined ? undefined : (JSON.parse(text) as Value);
}

/** Reads a record or a list. Returns an empty record if it is missing or unreadable. */
export const getItem = <Value = Record<string, unknown>>(key: string) =>
  read<Value, Record<string, never>>(key, {}, 'item');
export const setItem = (key: string, value: unknown) => write(key, value, 'item');

export async function removeItem(key: string) {
  try {
    await textStorage.remove(key);
    return true;
  } catch (error) {
    logFailure('Error in Removing data', error);
    return false;
  }
}

/** Removes the values one after the other, so that the session's parts always disappear in the same order. */
export async function removeItems(keys: readonly string[]) {
  for (const key of keys) await removeItem(key);
}

/** Removes all stored values except those with the given keys. */
export async function removeAllExcept(keptKeys: readonly string[]) {
  try {
    await removeItems((await textStorage.keys()).filter((key) => !keptKeys.includes(key)));
  } catch (error) {
    logFailure('Error in Removing data', error);
  }
}
