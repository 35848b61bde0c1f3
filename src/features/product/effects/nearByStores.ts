import { put, select } from 'typed-redux-saga';
import { NEAR_BY_STORES } from '@/config/actionTypes';
import { logForDeveloper } from '@/platform/log';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { nearByStoresApi } from '../api/nearByStores';
import { type NearByStoresRequest, nearByStoresFailure, nearByStoresSuccess } from '../state/availability';
import { productPageResponse } from '../state/productPage';

export const watchNearByStores = watch(
  NEAR_BY_STORES.START,
  'latest',
  function* getNearByStoresDetails({ payload }: StartAction<NearByStoresRequest>) {
    try {
      const { code: itemId = '' } = (yield* select(productPageResponse)).data;
      const stores = yield* requestAsShopper(nearByStoresApi, { ...payload, itemId });
      yield* put(nearByStoresSuccess(stores));
    } catch (error) {
      logForDeveloper(error);
      yield* put(nearByStoresFailure({ message: 'Enter valid pincode' }));
    }
  },
);
