import { currentPosition } from '@/platform/position';
import type { PositionAnswer } from '@/platform/position/types';
import { locationTexts } from '../state/texts';

const PERMISSION_DENIED = 1;
const ERROR_MESSAGES: Readonly<Record<number, string>> = {
  [PERMISSION_DENIED]: locationTexts.Enable_Location_Message,
  2: 'Location information is unavailable.',
  3: 'The request to get location timed out.',
};
const GAP = 5000;
const MAX_ATTEMPTS = 3;

/** A first fix may take long, so the device is asked again after a pause. The message of a failure is the shopper's. */
export async function getUserGeoLocationPersonalisation(tries = MAX_ATTEMPTS): Promise<PositionAnswer> {
  const answer = await currentPosition({
    enableHighAccuracy: false,
    maximumAge: 0,
    timeout: GAP,
    // Whoever has declined to switch the location on isn't asked again.
    isQuiet: tries < MAX_ATTEMPTS,
  });
  if (answer.location) return answer;
  const { code } = answer.error;
  if (code === PERMISSION_DENIED || tries === 1) {
    return { location: null, error: { code, message: ERROR_MESSAGES[code] ?? 'An unknown error occurred.' } };
  }
  await new Promise((resolve) => setTimeout(resolve, GAP));
  return getUserGeoLocationPersonalisation(tries - 1);
}
