import { put, select } from 'typed-redux-saga';
import { NEAR_BY_STORES } from '@/config/actionTypes';
import { logForDeveloper } from '@/platform/log';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { fetchStoresWithProduct } from '../api/storeSearch';
import { type NearbyStoresRequest, nearbyStoresFailure, nearbyStoresSuccess } from '../state/availability';
import { getProductPageResponse } from '../state/productPage';

export const watchNearbyStores = watch(
  NEAR_BY_STORES.START,
  'latest',
  function* searchStores({ payload }: StartAction<NearbyStoresRequest>) {
    try {
      const { code: itemId = '' } = (yield* select(getProductPageResponse)).data;
      const stores = yield* requestAsShopper(fetchStoresWithProduct, { ...payload, itemId });
      yield* put(nearbyStoresSuccess(stores));
    } catch (error) {
      logForDeveloper(error);
      yield* put(nearbyStoresFailure({ message: 'Enter valid pincode' }));
    }
  },
);

/** Names under which the web shop uses this code. */
export { watchNearbyStores as watchNearByStores };
