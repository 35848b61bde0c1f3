/** Requests of the shipping step: saved addresses and stores, the delivery mode, and delivery days for furniture. */
import {
  QUICK_CHECKOUT_CHANGE_DELIVERY_MODE_API_METHOD_NAME,
  QUICK_CHECKOUT_DELIVERY_SLOTS_API_METHOD_NAME,
  QUICK_CHECKOUT_GET_SHIPPING_DETAILS_API_METHOD_NAME,
} from '@/config/appConstants';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import type { CartValidationResponse } from '@/services/alerts/errorDialogs';
import { JSON_HEADERS, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { DeliverySlotsQuery, DeliverySlotsResponse } from '../state/deliverySlots';
import type { CollectionStore, CustomerData, SavedAddress } from '../state/shipping';
import { buildCartPath } from './userPaths';

export interface ShippingDetailsResponse {
  cartValidationResponse?: CartValidationResponse;
  cart?: CartResponse & { skipShipping?: boolean };
  isWalletEnabled?: boolean;
  isWalletRedeemEligible?: boolean;
  shippingAddress?: SavedAddress[];
  homeDeliveryCustomerData?: CustomerData;
  /** The backend misspells the name of this field. */
  pincodeSerivceability?: { pincode?: string; serviceable?: boolean; deliveryEstimate?: string | number };
  clickCollectData?: { posList?: CollectionStore[]; clickCollectEligible?: boolean };
  clickCollectCustomerData?: CustomerData;
}

export const getShippingDetailsApi = ({ pincode }: { pincode?: string }, shopper: Shopper) =>
  sendBackendRequest<ShippingDetailsResponse>({
    apiName: QUICK_CHECKOUT_GET_SHIPPING_DETAILS_API_METHOD_NAME,
    path: buildCartPath(shopper, 'shippingDetails'),
    query: { country: 'IN', fields: 'FULL', pincode: pincode || undefined },
    token: shopper.token,
  });

export const sendDeliveryMode = (
  { isClickCollect = false }: { isClickCollect?: boolean },
  shopper: Shopper,
) =>
  sendBackendRequest<{ cart?: CartResponse }>({
    apiName: QUICK_CHECKOUT_CHANGE_DELIVERY_MODE_API_METHOD_NAME,
    method: 'POST',
    path: buildCartPath(shopper, 'changeDeliveryMode'),
    query: { fields: 'FULL', isClickCollect },
    headers: JSON_HEADERS,
    token: shopper.token,
  });

export async function getDeliverySlotsApi(
  { pincode = '', region = '' }: DeliverySlotsQuery,
  shopper: Shopper,
): Promise<DeliverySlotsResponse> {
  const { _kvnub: cartId } = shopper.status;
  // Without a cart, there is nothing to deliver.
  if (!cartId) return {};
  return sendBackendRequest({
    apiName: QUICK_CHECKOUT_DELIVERY_SLOTS_API_METHOD_NAME,
    path: buildCartPath(shopper, 'region', 'areas', 'slots'),
    query: { area: pincode, region },
    token: shopper.token,
  });
}

/** Names under which the web shop uses this code. */
export { sendDeliveryMode as quickCheckoutChangeDeliveryModeApi };
