/** Requests about the shopper's addresses, and about delivery to a pincode. */
import { QUICK_CHECKOUT_CHANGE_PINCODE_API_METHOD_NAME } from '@/config/appConstants';
import { AJAX_HEADERS } from '@/features/auth/api/webShop';
import { requestWebShop } from '@/features/instore/api/storeRequests';
import { sendBackendRequest } from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type { Shopper } from '@/services/session/shopper';
import type { NewAddressPayload, PincodeServiceabilityResponse, WebAddressQuery } from '../state/addresses';
import type { SavedAddress } from '../state/shipping';
import { getUserPathSegment } from './userPaths';

/** Headers that the backend requires for these requests, even for those without a body. */
const FORM_HEADERS = { 'Cache-Control': 'no-cache', 'Content-Type': 'application/x-www-form-urlencoded' };

export const pincodeServiceabilityApi = ({ pincode }: { pincode: string }, { status, token }: Shopper) =>
  sendBackendRequest<PincodeServiceabilityResponse>({
    apiName: QUICK_CHECKOUT_CHANGE_PINCODE_API_METHOD_NAME,
    version: 'v3',
    path: ['cp', 'pincode', pincode],
    query: { cartId: status._kvnub },
    headers: FORM_HEADERS,
    token,
  });

export const addCheckoutAddressApi = (
  { finalNewAddress }: { finalNewAddress: NewAddressPayload },
  shopper: Shopper,
) => {
  const { isocode, ...fields } = finalNewAddress;
  return sendBackendRequest<SavedAddress | undefined>({
    apiName: 'Quick Checkout Add Address',
    method: 'POST',
    path: ['users', getUserPathSegment(shopper), 'addresses'],
    // Without any parameters of its own, the query still contains the app's id.
    query: {},
    headers: FORM_HEADERS,
    form: {
      ...fields,
      shippingAddress: true,
      billingAddress: false,
      'region.isocode': isocode || undefined,
    },
    token: shopper.token,
    // The backend may confirm the request with a text. Callers then find no `id` in the response.
    textAllowed: true,
  });
};

export const fetchShippingAddresses = (_: object, shopper: Shopper) =>
  sendBackendRequest<{ addresses?: SavedAddress[] }>({
    apiName: 'Quick Checkout get all Addresses',
    path: ['users', getUserPathSegment(shopper), 'addresses'],
    query: { addressType: 'S', fields: 'DEFAULT' },
    token: shopper.token,
    textAllowed: true,
  });

/** Saves an address through the web shop, which identifies the shopper by their cookies. */
export const addAddressThroughWebShop = ({ cookies, addressData }: WebAddressQuery) =>
  requestWebShop<SavedAddress>({
    apiName: 'Quick Checkout Add new Address',
    method: 'POST',
    path: ['my-account', 'addAddress'],
    headers: { ...AJAX_HEADERS, cookie: stringifyCookie(cookies) },
    json: addressData,
    textAllowed: true,
    expectedStatus: 200,
  });

/** Names under which the web shop uses this code. */
export {
  addAddressThroughWebShop as addNewAddressApi,
  addCheckoutAddressApi as quickCheckoutAddNewAddressApi,
  fetchShippingAddresses as quickCheckoutGetAllAddressesApi,
  pincodeServiceabilityApi as quickCheckoutPincodeServiceabilityApi,
};
