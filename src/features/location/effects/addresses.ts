import { put, type SagaGenerator } from 'typed-redux-saga';
import { USERADDRESSES_LIST_DATA_REQUEST } from '@/config/actionTypes';
import { askAsShopper } from '@/services/session/shopper';
import { requestWorker, watch } from '@/services/workers';
import { getUserAddressesApi } from '../api/addresses';
import { type Address, userAddressesSuccess } from '../state/addresses';

export const watchUserAddressesList = watch(
  USERADDRESSES_LIST_DATA_REQUEST.START,
  'every',
  requestWorker(USERADDRESSES_LIST_DATA_REQUEST, getUserAddressesApi),
);

/** Where the shop delivers to a shopper who has chosen no place. */
export function* getUserDefaultAddress(): SagaGenerator<Address | undefined> {
  const answer = yield* askAsShopper(getUserAddressesApi, {});
  yield* put(userAddressesSuccess(answer));
  return answer.addresses?.find(({ defaultAddress, postalCode }) => defaultAddress === true && postalCode);
}
