/**
 * Stores the session, the cart's id, the delivery location and a few preferences on the phone, as JSON. If the storage
 * can't be used, most functions log an error and return an empty value or false.
 */
import { logFailure } from '@/platform/log';
import { textStorage } from '@/platform/storage';

async function readValue<Value, Empty>(
  key: string,
  emptyValue: Empty,
  logLabel: string,
): Promise<Value | Empty> {
  try {
    const text = await textStorage.read(key);
    return text === undefined ? emptyValue : (JSON.parse(text) as Value);
  } catch (error) {
    logFailure(`Error in fetching ${logLabel}`, error);
    return emptyValue;
  }
}

async function writeValue(key: string, value: unknown, logLabel: string) {
  try {
    await textStorage.write(key, JSON.stringify(value));
    return true;
  } catch (error) {
    logFailure(`Error in storing ${logLabel}`, error);
    return false;
  }
}

/** Reads a single value: a token, an id, a flag. Returns an empty text if it is missing or unreadable. */
export const readStoredValue = <Value = string>(key: string) => readValue<Value, ''>(key, '', 'key');
/** Stores a single value. Returns false if this fails, for example because the phone's storage is full. */
export const storeValue = (key: string, value: unknown) => writeValue(key, value, 'key');

/** Reads a single value. Returns undefined if it is missing, and throws if the storage can't be read. */
export async function readStoredValueOrThrow<Value = string>(key: string): Promise<Value | undefined> {
  const text = await textStorage.read(key);
  return text === undefined ? undefined : (JSON.parse(text) as Value);
}

/** Reads a record or a list. Returns an empty record if it is missing or unreadable. */
export const readStoredRecord = <Value = Record<string, unknown>>(key: string) =>
  readValue<Value, Record<string, never>>(key, {}, 'item');
export const storeRecord = (key: string, value: unknown) => writeValue(key, value, 'item');

export async function removeStoredValue(key: string) {
  try {
    await textStorage.remove(key);
    return true;
  } catch (error) {
    logFailure('Error in Removing data', error);
    return false;
  }
}

/** Removes the values one after the other. All at once, they would disappear in an unknown order. */
export async function removeStoredValues(keys: readonly string[]) {
  for (const key of keys) await removeStoredValue(key);
}

/** Removes all stored values except those with the given keys. */
export async function removeAllExcept(keptKeys: readonly string[]) {
  try {
    await removeStoredValues((await textStorage.keys()).filter((key) => !keptKeys.includes(key)));
  } catch (error) {
    logFailure('Error in Removing data', error);
  }
}

/** Names under which the web shop uses this code. */
export {
  readStoredRecord as getItem,
  readStoredValue as getKey,
  removeStoredValue as removeItem,
  removeStoredValues as removeItems,
  storeRecord as setItem,
  storeValue as setKey,
};
