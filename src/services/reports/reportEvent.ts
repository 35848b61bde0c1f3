/** Sends events to analytics. Callers needn't wait for them, and a failed report has no effect on the app. */
import { logEvent } from '@/platform/firebase';
import { logFailure } from '@/platform/log';
import { getLoyaltyMemberId } from '../session/loyaltyMember';
import { getKey, setKey } from '../storage';
import { getDeviceId } from './searchVisitor';

/**
 * Runs the report and returns whether it succeeded. Logs only the type of an error, as its message may contain the
 * data.
 */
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

/** Returns the device's id, and stores it. If the device changes its id later, its events keep the first one. */
export async function getAppInstanceId() {
  const storedId = await getKey(DEVICE_ID_KEY);
  if (storedId) return storedId;
  const id = await getDeviceId();
  await setKey(DEVICE_ID_KEY, id);
  return id;
}

/** Adds the device's id to an event that analytics also counts by device. */
export const addDeviceId = async (parameters: object) => ({ ...parameters, id: await getAppInstanceId() });
