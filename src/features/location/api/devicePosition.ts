import { getCurrentPosition } from '@/platform/position';
import type { PositionResult } from '@/platform/position/types';
import { locationTexts } from '../state/texts';

const PERMISSION_DENIED = 1;
/** Messages for the error codes that devices and browsers use. */
const ERROR_MESSAGES: Readonly<Record<number, string>> = {
  [PERMISSION_DENIED]: locationTexts.Enable_Location_Message,
  2: 'Location information is unavailable.',
  3: 'The request to get location timed out.',
};
const TIMEOUT_MS = 5000;
const PAUSE_MS = 5000;
const MAX_ATTEMPTS = 3;

/**
 * Returns the position of the device, or an error with a message for the shopper. Tries up to three times, because a
 * device may need some time to find its first position.
 */
export async function findDevicePosition(attemptsLeft = MAX_ATTEMPTS): Promise<PositionResult> {
  const isRetry = attemptsLeft < MAX_ATTEMPTS;
  const result = await getCurrentPosition({
    enableHighAccuracy: false,
    maximumAge: 0,
    timeout: TIMEOUT_MS,
    // Ask the shopper only once to switch on the location services.
    skipsSettingsDialog: isRetry,
  });
  if (result.location) return result;
  const { code } = result.error;
  if (code === PERMISSION_DENIED || attemptsLeft === 1) {
    return { location: null, error: { code, message: ERROR_MESSAGES[code] ?? 'An unknown error occurred.' } };
  }
  await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  return findDevicePosition(attemptsLeft - 1);
}

/** Names under which the web shop uses this code. */
export { findDevicePosition as getUserGeoLocationPersonalisation };
