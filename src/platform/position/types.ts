export interface PositionRequest {
  enableHighAccuracy: boolean;
  /** How old a position may be that the device already knows, in milliseconds. */
  maximumAge: number;
  /** How long to wait for a new one, in milliseconds. */
  timeout: number;
  /** Asks nobody to switch the phone's location on. */
  isQuiet?: boolean;
}

export interface PositionError {
  /** 0: the device can't tell. 1: the shopper refused. 2: no position to be had. 3: it took too long. */
  code: number;
  message: string;
}

export type PositionAnswer =
  | { location: { latitude: number; longitude: number }; error: null }
  | { location: null; error: PositionError };
