import { ownerOf } from '@/features/checkout/api/owner';
import { commerceRequest, getAppId } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { VpaAnswer } from '../state/upi';

/**
 * Checks whether a UPI ID exists. The result contains the ID, because the shopper may have changed it in the meantime.
 */
export const validateVpaApi = async ({ selectedUpiCode }: { selectedUpiCode: string }, shopper: Shopper) => {
  const response = await commerceRequest<VpaAnswer>({
    method: 'POST',
    path: ['users', ownerOf(shopper), 'validateVPA'],
    form: { vpa: selectedUpiCode, appId: getAppId() },
    token: shopper.token,
    onlyStatus: 200,
  });
  return { ...response, selectedUpiCode };
};
