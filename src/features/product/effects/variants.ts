import { put } from 'typed-redux-saga';
import { GET_VARIANT, SHIPPING_RETURN_REQUEST } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { askAnonymously, askAsShopper } from '@/services/session/shopper';
import { type StartAction, watch, watchForAnyone } from '@/services/workers';
import { shippingReturn, variantDetail } from '../api/variants';
import {
  type ShippingReturnRequest,
  shippingReturnFailure,
  shippingReturnSuccess,
} from '../state/availability';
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
  function* handleShippingReturn({ payload }: StartAction<ShippingReturnRequest>) {
    const always = () => true;
    const asGuest = { ...payload, userGrouphash: '' };
    try {
      yield* put(shippingReturnSuccess(yield* askAnonymously(shippingReturn, payload, always, asGuest)));
    } catch (error) {
      yield* put(shippingReturnFailure(failureOf(error)));
    }
  },
);
