import { GUEST_USER } from '@/config/appConstants';
import { JSON_HEADERS, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { AddressList } from '../state/addresses';

/** Returns an empty list for guests, without a request. */
export const getUserAddressesApi = async (
  _: object,
  { status, token }: Pick<Shopper, 'status' | 'token'>,
): Promise<AddressList> =>
  status.userType === GUEST_USER
    ? {}
    : sendBackendRequest<AddressList>({
        apiName: 'Quick Checkout get all Addresses',
        path: ['users', status.userEmail, 'addresses'],
        query: { fields: 'DEFAULT' },
        headers: JSON_HEADERS,
        token,
        textAllowed: true,
      });
