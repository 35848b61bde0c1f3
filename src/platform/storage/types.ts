/** Texts under keys. Whatever stands behind it keeps them encrypted at rest; any operation may fail. */
export interface TextStorage {
  read(key: string): Promise<string | undefined>;
  write(key: string, text: string): Promise<void>;
  keys(): Promise<string[]>;
  remove(key: string): Promise<void>;
}
