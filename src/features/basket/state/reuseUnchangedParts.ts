import { isRecord } from '@/services/records';

/**
 * Returns the item's `key`, which identifies the item even if its position has changed. Other items have their index.
 */
const getItemKey = (item: unknown, index: number) => (isRecord(item) && item.key) || index;

function reuseItems(oldList: readonly unknown[], newList: readonly unknown[]) {
  const oldItems = new Map(oldList.map((item, index) => [getItemKey(item, index), item]));
  const items = newList.map((item, index) =>
    reuseUnchangedParts(oldItems.get(getItemKey(item, index)), item),
  );
  const isUnchanged =
    items.length === oldList.length && items.every((item, index) => item === oldList[index]);
  return isUnchanged ? oldList : items;
}

function reuseFields(oldRecord: Record<string, unknown>, newRecord: Record<string, unknown>) {
  const fields = Object.entries(newRecord).map(
    ([name, field]) => [name, reuseUnchangedParts(oldRecord[name], field)] as const,
  );
  const isUnchanged =
    fields.length === Object.keys(oldRecord).length &&
    fields.every(([name, field]) => name in oldRecord && field === oldRecord[name]);
  return isUnchanged ? oldRecord : Object.fromEntries(fields);
}

/**
 * Returns the new value, but reuses all objects of the old value that haven't changed. React doesn't render a component
 * again if it gets the same object as before.
 */
export function reuseUnchangedParts<Value>(oldValue: unknown, newValue: Value): Value;
export function reuseUnchangedParts(oldValue: unknown, newValue: unknown): unknown {
  if (Array.isArray(oldValue) && Array.isArray(newValue)) return reuseItems(oldValue, newValue);
  if (isRecord(oldValue) && isRecord(newValue)) return reuseFields(oldValue, newValue);
  return newValue;
}
