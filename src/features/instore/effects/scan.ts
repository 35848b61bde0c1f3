import { GET_PRODUCT_CODE } from '@/config/actionTypes';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { getProductCodeApi } from '../api/scan';

/** A shopper who has left the scanner, or typed on, must not be led to what they looked for before. */
export const watchGetProductCode = watch(
  GET_PRODUCT_CODE.START,
  'every',
  cancelOn(GET_PRODUCT_CODE.RESET, createRequestWorker(GET_PRODUCT_CODE, getProductCodeApi)),
);
