/** Ids by which the search service recognises a shopper and their current visit. */
import { device } from '@/platform/device';
import { readStoredValue, removeStoredValue, storeValue } from '../storage';

const VISIT_ID_KEY = 'unbxd.visitId';

export const getDeviceId = () => device.uniqueId();

/** Returns the shopper's id for the search service. For a guest, it is made from the device's id. */
export const getUnbxdUserId = async (customerPK = '') =>
  `uid-${customerPK || (await getDeviceId()).slice(0, 20)}`;

export const endUnbxdVisit = () => removeStoredValue(VISIT_ID_KEY);

/**
 * Returns the id of the current visit. If there is none, starts a visit, which lasts until `endUnbxdVisit` is called.
 */
export async function getOrStartUnbxdVisit() {
  const currentVisitId = await readStoredValue(VISIT_ID_KEY);
  if (currentVisitId) return { visitId: currentVisitId, visitType: 'repeat' };
  const visitId = `${Date.now()}|${Math.floor(Math.random() * 100000)}`;
  await storeValue(VISIT_ID_KEY, visitId);
  return { visitId, visitType: 'first_time' };
}

/** Names under which the web shop uses this code. */
export { getOrStartUnbxdVisit as getUnbxdVisitorData };
