export interface Device {
  /** The app's version name, as the store shows it. */
  version: string;
  /** The build's number as text; empty where the platform has none. */
  buildNumber: string;
  /** The same text at every start of this installation. */
  uniqueId(): Promise<string>;
}
