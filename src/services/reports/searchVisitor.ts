/** Ids by which the search service recognises the shopper and their visit. */
import { device } from '@/platform/device';
import { getKey, removeItem, setKey } from '../storage';

const VISIT_ID_KEY = 'unbxd.visitId';

export const getDeviceId = () => device.uniqueId();

/** Returns an id made from the customer's key. For a guest, uses the device's id. */
export const getUnbxdUserId = async (customerPK = '') =>
  `uid-${customerPK || (await getDeviceId()).slice(0, 20)}`;

export const endUnbxdVisit = () => removeItem(VISIT_ID_KEY);

/** Returns the current visit, or starts one. A visit lasts until `endUnbxdVisit` is called. */
export async function getUnbxdVisitorData() {
  const currentVisitId = await getKey(VISIT_ID_KEY);
  if (currentVisitId) return { visitId: currentVisitId, visitType: 'repeat' };
  const visitId = `${Date.now()}|${Math.floor(Math.random() * 100000)}`;
  await setKey(VISIT_ID_KEY, visitId);
  return { visitId, visitType: 'first_time' };
}
