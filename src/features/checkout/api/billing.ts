/** Requests that send the delivery address or the store to the backend, and return the payment methods for it. */
import {
  QUICK_CHECKOUT_CLICK_COLLECT_BILLING_DETAILS_API_METHOD_NAME,
  QUICK_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
} from '@/config/appConstants';
import type { BillingDetails } from '@/features/payment/state/billingDetails';
import { sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { BillingRequest } from '../state/billingRequest';
import { buildCartPath } from './userPaths';

interface BillingDetailsQuery {
  /** The delivery address, or the store and the person who collects the order there. */
  destination: BillingRequest['destination'];
  /** Whether the shopper uses their store credit for a part of the total. */
  walletSelected: boolean;
}

const getBillingRequestOptions = ({ destination }: BillingDetailsQuery, { token }: Shopper) => ({
  method: 'POST' as const,
  version: 'v3' as const,
  json: destination,
  token,
});

export const getBillingDetailsApi = (query: BillingDetailsQuery, shopper: Shopper) =>
  sendBackendRequest<BillingDetails>({
    ...getBillingRequestOptions(query, shopper),
    apiName: QUICK_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME,
    path: buildCartPath(shopper, 'billingDetails'),
    query: {
      country: 'IN',
      fields: 'FULL',
      pincode: ('postalCode' in query.destination && query.destination.postalCode) || undefined,
      walletSelected: query.walletSelected,
    },
  });

export const getClickAndCollectBillingDetailsApi = (query: BillingDetailsQuery, shopper: Shopper) =>
  sendBackendRequest<BillingDetails>({
    ...getBillingRequestOptions(query, shopper),
    apiName: QUICK_CHECKOUT_CLICK_COLLECT_BILLING_DETAILS_API_METHOD_NAME,
    path: buildCartPath(shopper, 'addClickCollect'),
    query: { fields: 'FULL', walletSelected: query.walletSelected },
  });
