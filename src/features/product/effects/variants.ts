import { put } from 'typed-redux-saga';
import { GET_VARIANT, SHIPPING_RETURN_REQUEST } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { askAsShopper } from '@/services/session/shopper';
import { requestWorker, type StartAction, watch, watchForAnyone } from '@/services/workers';
import { shippingReturn, variantDetail } from '../api/variants';
import { variantRequestFailure, variantRequestSuccess } from '../state/quickAdd';

/** The sizes of a product in a rail. */
export const watchVariantDetail = watch(
  GET_VARIANT.START,
  'every',
  function* handleVariantDetail({ payload }: StartAction<{ id: string; objectID: string }>) {
    try {
      const detail = yield* askAsShopper(variantDetail, payload);
      yield* put(variantRequestSuccess({ ...detail, objectID: payload.objectID }));
    } catch (error) {
      yield* put(variantRequestFailure(failureOf(error)));
    }
  },
);

/** Shared with the web shop; nothing on the phone asks for it. */
export const watchShippingReturn = watchForAnyone(
  SHIPPING_RETURN_REQUEST.START,
  'every',
  requestWorker(SHIPPING_RETURN_REQUEST, shippingReturn),
);
