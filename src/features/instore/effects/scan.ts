import { GET_PRODUCT_CODE } from '@/config/actionTypes';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { getProductCodeApi } from '../api/scan';

/** Cancelled if the shopper leaves the scanner or types on. Otherwise the product would open although they moved on. */
export const watchGetProductCode = watch(
  GET_PRODUCT_CODE.START,
  'every',
  cancelOn(GET_PRODUCT_CODE.RESET, createRequestWorker(GET_PRODUCT_CODE, getProductCodeApi)),
);
