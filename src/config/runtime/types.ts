/** The runtime configuration. The remote file may hold any part of it, and more. */
export interface AppConfig {
  /** "local" marks the packaged defaults. */
  configEnv: string;
  message: string;
  url: string;
  /** The lowest build number that may run. */
  lastSupportedBuild: string;
  /** Marks a loaded record. */
  config: boolean;
  mergeCartEnabled: boolean;
  newImageUrlDomainName: string;
  [key: string]: unknown;
}
