/** Asks which ways to pay the services take for this cart, once they know where it goes. */
import {
  QUICK_CHECKOUT_CLICK_COLLECT_BILLING_DETAILS_API_METHOD_NAME,
  QUICK_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
} from '@/config/appConstants';
import type { BillingDetails } from '@/features/payment/state/bill';
import { commerceRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { BillingRequest } from '../state/billingRequest';
import { cartPath } from './owner';

interface BillingDetailsQuery {
  place: BillingRequest['place'];
  /** The shopper's credit pays for a part. */
  walletSelected: boolean;
}

const getCommonOptions = ({ place }: BillingDetailsQuery, { token }: Shopper) => ({
  method: 'POST' as const,
  version: 'v3' as const,
  json: place,
  token,
});

export const getBillingDetailsApi = (question: BillingDetailsQuery, shopper: Shopper) =>
  commerceRequest<BillingDetails>({
    ...getCommonOptions(question, shopper),
    apiName: QUICK_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
    path: cartPath(shopper, 'billingDetails'),
    query: {
      country: 'IN',
      fields: 'FULL',
      pincode: ('postalCode' in question.place && question.place.postalCode) || undefined,
      walletSelected: question.walletSelected,
    },
  });

export const getClickAndCollectBillingDetailsApi = (question: BillingDetailsQuery, shopper: Shopper) =>
  commerceRequest<BillingDetails>({
    ...getCommonOptions(question, shopper),
    apiName: QUICK_CHECKOUT_CLICK_COLLECT_BILLING_DETAILS_API_METHOD_NAME,
    path: cartPath(shopper, 'addClickCollect'),
    query: { fields: 'FULL', walletSelected: question.walletSelected },
  });
