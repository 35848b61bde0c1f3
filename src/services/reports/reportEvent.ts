/** Reports events to analytics. Callers needn't wait for the result, and an error has no effect on the app. */
import { logEvent } from '@/platform/firebase';
import { logFailure } from '@/platform/log';
import { getLoyaltyMemberId } from '../session/loyaltyMember';
import { readStoredValue, storeValue } from '../storage';
import { getDeviceId } from './searchVisitor';

/** Runs the report. Returns true if it succeeded. Otherwise, logs the error and returns false. */
export async function reportSafely(errorLabel: string, report: () => unknown) {
  try {
    await report();
    return true;
  } catch (error) {
    logFailure(errorLabel, error);
    return false;
  }
}

/** Reports an event to analytics, together with the shopper's loyalty card number. */
export const reportEvent = (name: string, parameters: object | Promise<object>) =>
  reportSafely("Couldn't push GA Event due to:", async () => {
    const [eventParameters, kvzID] = await Promise.all([parameters, getLoyaltyMemberId()]);
    logEvent(name, { ...eventParameters, kvzID });
  });

const DEVICE_ID_KEY = 'device_uniqueId';

/**
 * Returns the device's id. Stores the first id that it has read and always returns this one, so that analytics still
 * recognises the device if its id changes.
 */
export async function getStableDeviceId() {
  const storedId = await readStoredValue(DEVICE_ID_KEY);
  if (storedId) return storedId;
  const deviceId = await getDeviceId();
  await storeValue(DEVICE_ID_KEY, deviceId);
  return deviceId;
}

/** Adds the device's id to the parameters of an event. */
export async function addDeviceId(parameters: object) {
  const deviceId = await getStableDeviceId();
  return { ...parameters, id: deviceId };
}

/** Names under which the web shop uses this code. */
export { getStableDeviceId as getAppInstanceId };
