import { CREATE_BNPL_ELIGIBILITY_CHECK_API } from '@/config/appConstants';
import { buildCartPath } from '@/features/checkout/api/userPaths';
import { sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { PaymentDetails } from '../state/paymentDetails';

export const fetchBnplEligibility = ({ mobileNumber }: { mobileNumber: string }, shopper: Shopper) =>
  sendBackendRequest<NonNullable<PaymentDetails['bnplEligibilityData']>>({
    apiName: CREATE_BNPL_ELIGIBILITY_CHECK_API,
    method: 'POST',
    path: buildCartPath(shopper, 'checkBnplMerchantEligibility'),
    query: {},
    json: { mobileNumber, merchantName: 'ALL' },
    token: shopper.token,
  });

/** Names under which the web shop uses this code. */
export { fetchBnplEligibility as checkBnplMerchantEligibilityApi };
