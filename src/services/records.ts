/** Services may leave a member out, or send another kind of value in its place. */

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const toList = <Item>(value: readonly Item[] | null | undefined): readonly Item[] =>
  Array.isArray(value) ? value : [];

/** The list without what is no record. */
export const toRecordList = <Item extends object>(list: readonly Item[] | null | undefined) =>
  toList(list).filter((item) => isRecord(item));
