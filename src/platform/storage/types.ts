/** Stores encrypted texts under keys. Every method may throw. */
export interface TextStorage {
  read(key: string): Promise<string | undefined>;
  write(key: string, text: string): Promise<void>;
  keys(): Promise<string[]>;
  remove(key: string): Promise<void>;
}
