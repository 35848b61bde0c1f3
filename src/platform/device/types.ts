export interface Device {
  /** The version that the app store shows, such as "1.2.0". */
  version: string;
  /** Empty if the platform has no build numbers. */
  buildNumber: string;
  /** Returns an ID that stays the same until the app is uninstalled. */
  uniqueId(): Promise<string>;
}
