import { ownerOf } from '@/features/checkout/api/owner';
import { commerceRequest, getAppId } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { VpaAnswer } from '../state/upi';

/** Whether a UPI ID exists. Its answer names the ID: another one may stand in the field by then. */
export const validateVpaApi = async ({ selectedUpiCode }: { selectedUpiCode: string }, shopper: Shopper) => ({
  ...(await commerceRequest<VpaAnswer>({
    method: 'POST',
    path: ['users', ownerOf(shopper), 'validateVPA'],
    form: { vpa: selectedUpiCode, appId: getAppId() },
    token: shopper.token,
    onlyStatus: 200,
  })),
  selectedUpiCode,
});
