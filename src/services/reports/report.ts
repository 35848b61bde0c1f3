/** How a report leaves the app. Nobody waits for one, and a lost one is nobody's concern. */
import { logEvent } from '@/platform/firebase';
import { logFailure } from '@/platform/log';
import { getLoyaltyMemberId } from '../session/loyaltyMember';
import { getKey, setKey } from '../storage';
import { getDeviceId } from './searchVisitor';

/** Resolves with whether it went well. Only the failure's kind is written down: it may quote the report. */
export async function quietly(failureText: string, report: () => unknown) {
  try {
    await report();
    return true;
  } catch (error) {
    logFailure(failureText, error);
    return false;
  }
}

/** Tells the app-analytics service of an event, and whose it is. */
export const log = (name: string, parameters: object | Promise<object>) =>
  quietly("Couldn't push GA Event due to:", async () => {
    const [known, kvzID] = await Promise.all([parameters, getLoyaltyMemberId()]);
    logEvent(name, { ...known, kvzID });
  });

const DEVICE = 'device_uniqueId';

/** The device is asked once, so that its events stay together even if it gives itself another id. */
export async function getAppInstanceId() {
  const known = await getKey(DEVICE);
  if (known) return known;
  const id = await getDeviceId();
  await setKey(DEVICE, id);
  return id;
}

/** For events that are also counted by device. */
export const withDevice = async (parameters: object) => ({ ...parameters, id: await getAppInstanceId() });
