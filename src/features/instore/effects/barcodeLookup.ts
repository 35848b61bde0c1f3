import { GET_PRODUCT_CODE } from '@/config/actionTypes';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { getProductCodeApi } from '../api/barcodeLookup';

/**
 * Searches for the product with a barcode. Cancels the search if the shopper leaves the scanner or changes the typed
 * barcode. Otherwise, the page of the found product would still open.
 */
export const watchGetProductCode = watch(
  GET_PRODUCT_CODE.START,
  'every',
  cancelOn(GET_PRODUCT_CODE.RESET, createRequestWorker(GET_PRODUCT_CODE, getProductCodeApi)),
);
