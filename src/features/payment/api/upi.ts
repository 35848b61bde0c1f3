import { getUserPathSegment } from '@/features/checkout/api/userPaths';
import { getAppPlatform, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { VpaResponse } from '../state/upi';

/**
 * Checks whether a UPI ID exists. The result also contains the ID that was checked, because the shopper may have
 * changed it in the meantime.
 */
export const validateVpaApi = async ({ selectedUpiCode }: { selectedUpiCode: string }, shopper: Shopper) => {
  const response = await sendBackendRequest<VpaResponse>({
    method: 'POST',
    path: ['users', getUserPathSegment(shopper), 'validateVPA'],
    form: { vpa: selectedUpiCode, appId: getAppPlatform() },
    token: shopper.token,
    expectedStatus: 200,
  });
  return { ...response, selectedUpiCode };
};
