/** Checks for values from the backend, which may be missing or of another type than expected. */

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns the list itself, or an empty list for anything else. */
export const toList = <Item>(value: readonly Item[] | null | undefined): readonly Item[] =>
  Array.isArray(value) ? value : [];

/** Returns the records in the list. Leaves out null and other values that aren't records. */
export const toRecordList = <Item extends object>(list: readonly Item[] | null | undefined) =>
  toList(list).filter((item) => isRecord(item));
