import { put, type SagaGenerator } from 'typed-redux-saga';
import { USERADDRESSES_LIST_DATA_REQUEST } from '@/config/actionTypes';
import { requestAsShopper } from '@/services/session/shopper';
import { createRequestWorker, watch } from '@/services/workers';
import { getUserAddressesApi } from '../api/addresses';
import { type Address, userAddressesSuccess } from '../state/addresses';

export const watchUserAddressesList = watch(
  USERADDRESSES_LIST_DATA_REQUEST.START,
  'every',
  createRequestWorker(USERADDRESSES_LIST_DATA_REQUEST, getUserAddressesApi),
);

/** Loads the shopper's addresses, and returns the default one. It is used until the shopper chooses a location. */
export function* loadDefaultAddress(): SagaGenerator<Address | undefined> {
  const response = yield* requestAsShopper(getUserAddressesApi, {});
  yield* put(userAddressesSuccess(response));
  return response.addresses?.find(({ defaultAddress, postalCode }) => defaultAddress === true && postalCode);
}

/** Names under which the web shop uses this code. */
export { loadDefaultAddress as getUserDefaultAddress };
