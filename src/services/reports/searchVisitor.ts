/** Who the search service takes the shopper for. */
import { device } from '@/platform/device';
import { getKey, removeItem, setKey } from '../storage';

const VISIT = 'unbxd.visitId';

export const getDeviceId = () => device.uniqueId();

/** By the customer's key; a guest goes by the device. */
export const getUnbxdUserId = async (customerPK = '') =>
  `uid-${customerPK || (await getDeviceId()).slice(0, 20)}`;

export const endUnbxdVisit = () => removeItem(VISIT);

/** The visit goes on until its stored id is removed. */
export async function getUnbxdVisitorData() {
  const known = await getKey(VISIT);
  if (known) return { visitId: known, visitType: 'repeat' };
  const visitId = `${Date.now()}|${Math.floor(Math.random() * 100000)}`;
  await setKey(VISIT, visitId);
  return { visitId, visitType: 'first_time' };
}
