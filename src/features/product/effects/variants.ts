import { put } from 'typed-redux-saga';
import { GET_VARIANT, SHIPPING_RETURN_REQUEST } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { requestAnonymously, requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch, watchAcrossSessions } from '@/services/workers';
import { fetchShippingReturnPolicy, fetchVariantDetail } from '../api/variants';
import {
  type ShippingReturnRequest,
  shippingReturnFailure,
  shippingReturnSuccess,
} from '../state/availability';
import { variantRequestFailure, variantRequestSuccess } from '../state/quickAdd';

/** Loads the sizes of a recommended product, so that the shopper can add it to the cart without opening its page. */
export const watchVariantDetail = watch(
  GET_VARIANT.START,
  'every',
  function* handleVariantDetail({ payload }: StartAction<{ id: string; objectID: string }>) {
    try {
      const detail = yield* requestAsShopper(fetchVariantDetail, payload);
      yield* put(variantRequestSuccess({ ...detail, objectID: payload.objectID }));
    } catch (error) {
      yield* put(variantRequestFailure(toApiFailure(error)));
    }
  },
);

/** Loads the shipping and return policy. The app doesn't use it. The code is shared with the web shop. */
export const watchShippingReturn = watchAcrossSessions(
  SHIPPING_RETURN_REQUEST.START,
  'every',
  function* handleShippingReturn({ payload }: StartAction<ShippingReturnRequest>) {
    const shouldRetryAnyError = () => true;
    // If a signed-in shopper's request fails, it is repeated as the request of a guest.
    const guestRequest = { ...payload, userGrouphash: '' };
    try {
      const policy = yield* requestAnonymously(
        fetchShippingReturnPolicy,
        payload,
        shouldRetryAnyError,
        guestRequest,
      );
      yield* put(shippingReturnSuccess(policy));
    } catch (error) {
      yield* put(shippingReturnFailure(toApiFailure(error)));
    }
  },
);
