import { GET_PRODUCT_CODE } from '@/config/actionTypes';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { getProductCodeApi } from '../api/scan';

/** The search is cancelled if the shopper leaves the scanner or types on. Otherwise, its product would still open. */
export const watchGetProductCode = watch(
  GET_PRODUCT_CODE.START,
  'every',
  cancelOn(GET_PRODUCT_CODE.RESET, createRequestWorker(GET_PRODUCT_CODE, getProductCodeApi)),
);
