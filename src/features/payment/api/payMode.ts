import { QUICK_CHECKOUT_CHANGE_PAY_MODE_API_METHOD_NAME } from '@/config/appConstants';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { buildCartPath } from '@/features/checkout/api/userPaths';
import type { CartValidationResponse } from '@/services/alerts/errorDialogs';
import { getAppPlatform, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { EmiPartnerBank } from '../state/emi';

export interface PayModeResponse {
  /** "FAILED" if the backend rejects the payment method. `message` then says why. */
  status?: string;
  message?: string;
  cartValidationResponse?: CartValidationResponse;
  /** The cart with the charges and discounts of the payment method. */
  cart?: CartResponse;
  installmentData?: { emiBankDetails?: { emiPartnerBankList?: EmiPartnerBank[] } };
}

export const changePayModeApi = (
  { payMode, pincode }: { payMode: string; pincode: string },
  shopper: Shopper,
) =>
  sendBackendRequest<PayModeResponse>({
    apiName: QUICK_CHECKOUT_CHANGE_PAY_MODE_API_METHOD_NAME,
    method: 'POST',
    path: buildCartPath(shopper, 'changePayMode'),
    form: { payMode, fields: 'DEFAULT', pincode, appId: getAppPlatform() },
    token: shopper.token,
  });
