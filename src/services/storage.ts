/**
 * The session, the cart id, the delivery location and a few preferences, kept as JSON text. Nothing here ever
 * fails towards its caller: a value that can't be read is an empty one.
 */
import { logFailure } from '@/platform/log';
import { textStorage } from '@/platform/storage';

async function read<Value, Empty>(key: string, empty: Empty, what: string): Promise<Value | Empty> {
  try {
    const text = await textStorage.read(key);
    return text === undefined ? empty : (JSON.parse(text) as Value);
  } catch (error) {
    logFailure(`Error in fetching ${what}`, error);
    return empty;
  }
}

async function write(key: string, value: unknown, what: string) {
  try {
    await textStorage.write(key, JSON.stringify(value));
    return true;
  } catch (error) {
    logFailure(`Error in storing ${what}`, error);
    return false;
  }
}

/** Single values: tokens, ids, flags. Absent or unreadable: an empty text. */
export const getKey = <Value = string>(key: string) => read<Value, ''>(key, '', 'key');
/** Gives whether the value is kept: a phone may be full. */
export const setKey = (key: string, value: unknown) => write(key, value, 'key');

/** For whoever must tell an absent value from one that can't be read: fails where `getKey` gives an empty text. */
export async function readKey<Value = string>(key: string): Promise<Value | undefined> {
  const text = await textStorage.read(key);
  return text === undefined ? undefined : (JSON.parse(text) as Value);
}

/** Records and lists. Absent or unreadable: an empty record. */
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

/** One after the other, so that a session is never taken apart in an unknown order. */
export async function removeItems(keys: readonly string[]) {
  for (const key of keys) await removeItem(key);
}

/** Removes everything that the keys don't name. */
export async function keepOnly(kept: readonly string[]) {
  try {
    await removeItems((await textStorage.keys()).filter((key) => !kept.includes(key)));
  } catch (error) {
    logFailure('Error in Removing data', error);
  }
}
