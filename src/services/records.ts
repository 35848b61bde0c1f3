/** Functions for values from the backend, which may be missing or have another type than expected. */

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns the value if it is a list, otherwise an empty list. */
export const toList = <Item>(value: readonly Item[] | null | undefined): readonly Item[] =>
  Array.isArray(value) ? value : [];

/** Returns the records in the list, without null and other values. */
export const toRecordList = <Item extends object>(list: readonly Item[] | null | undefined) =>
  toList(list).filter((item) => isRecord(item));
