export interface PositionRequest {
  enableHighAccuracy: boolean;
  /** How old the position may be, in milliseconds. */
  maximumAge: number;
  /** How long to wait for the position, in milliseconds. */
  timeout: number;
  /** If true, Android doesn't show its dialog that asks the shopper to turn on location. */
  skipsSettingsDialog?: boolean;
}

export interface PositionError {
  /** 0: not supported. 1: permission denied. 2: position not available. 3: timeout. */
  code: number;
  message: string;
}

export type PositionResult =
  | { location: { latitude: number; longitude: number }; error: null }
  | { location: null; error: PositionError };
