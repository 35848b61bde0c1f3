import { isRecord } from '@/services/records';

/** Items with a `key` are the same one wherever they stand. */
const getItemKey = (item: unknown, index: number) => (isRecord(item) && item.key) || index;

/**
 * The new value, made of the old one's own parts wherever those are equal: what is drawn from a part that hasn't
 * changed need not be drawn again.
 */
export function keepUnchanged<Value>(old: unknown, value: Value): Value;
export function keepUnchanged(old: unknown, value: unknown): unknown {
  if (Array.isArray(old) && Array.isArray(value)) {
    const known = new Map(old.map((item, index) => [getItemKey(item, index), item]));
    const items = value.map((item, index) => keepUnchanged(known.get(getItemKey(item, index)), item));
    return items.length === old.length && items.every((item, index) => item === old[index]) ? old : items;
  }
  if (isRecord(old) && isRecord(value)) {
    const members = Object.entries(value).map(([name, member]) => [name, keepUnchanged(old[name], member)]);
    const isSame =
      members.length === Object.keys(old).length &&
      members.every(([name, member]) => (name as string) in old && member === old[name as string]);
    return isSame ? old : Object.fromEntries(members);
  }
  return value;
}
