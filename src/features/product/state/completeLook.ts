/**
 * State of the "look", the products that go well with the displayed product. The backend returns their codes, and the
 * search service their data.
 */

import { createSelector } from 'reselect';
import { COMPLETE_COLLECTION_REQUEST } from '@/config/actionTypes';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { isRecord, toList, toRecordList } from '@/services/records';
import { updateFields } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice, RESPONSE_RECEIVED } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { getProductPageResponse } from './productPage';
import { getVariantDetailResponse, type VariantDetail } from './quickAdd';

export interface ProductReferences {
  productReferences?: {
    target?: {
      code?: string;
      colorVariantCode?: string;
      isProductAddedToCart?: boolean;
      variants?: { code?: string; isSelected?: boolean }[];
    };
  }[];
}

export interface LookProducts {
  response?: { products?: UnbxdProduct[] };
}

export interface LookRequest {
  /** Name of the page's route. Most pages show no look, so nothing is loaded for them. */
  page: string;
  pid: string;
  /** Id of the shopper's cart. In the response, the backend marks products that are already in this cart. */
  cart?: string;
  unbxdUserId?: string;
}

interface PreviousProduct {
  /** Code of the product whose look was loaded last. While this product stays open, its look isn't loaded again. */
  previousPid: string;
}

export const {
  init: lookProductsInit,
  start: lookProductsRequest,
  success: lookReferencesSuccess,
  failure: lookProductsFailure,
} = createRequestActions<LookRequest, ProductReferences>(COMPLETE_COLLECTION_REQUEST);
export const lookProductsSuccess = (payload: LookProducts) => ({
  type: COMPLETE_COLLECTION_REQUEST.UNBXDFULFILLED,
  payload,
});
export const setPreviousLookPid = (payload: PreviousProduct) => ({
  type: COMPLETE_COLLECTION_REQUEST.SET_PREVIOUS_PID,
  payload,
});

const clearLookProducts = <State>(state: State) => ({ ...state, unbxd: {} });

export const completeCollectionReducer = createRequestSlice<
  ProductReferences,
  PreviousProduct & { unbxd: LookProducts }
>(COMPLETE_COLLECTION_REQUEST, {
  extraFields: { unbxd: {}, previousPid: '' },
  stateReducers: {
    [COMPLETE_COLLECTION_REQUEST.INIT]: clearLookProducts,
    [COMPLETE_COLLECTION_REQUEST.REJECTED]: clearLookProducts,
    [COMPLETE_COLLECTION_REQUEST.UNBXDFULFILLED]: (state, unbxd: LookProducts) => ({
      ...state,
      ...RESPONSE_RECEIVED,
      unbxd,
    }),
    [COMPLETE_COLLECTION_REQUEST.SET_PREVIOUS_PID]: updateFields,
  },
});

export const getLookResponse = (state: RootState) => state.completeCollectionReducer;

/** Returns the English value of a field that may contain an object with one value for each language. */
const getEnglishValue = <Value>(value: Value) =>
  isRecord(value) && 'en' in value ? (value.en as Value) : value;

const TILE_IMAGE_FORMATS = ['carouselWeb', 'kvnMobileProduct'];
const findTileImageUrl = ({ images }: VariantDetail = {}) =>
  toList(images).find(({ format = '' }) => TILE_IMAGE_FORMATS.includes(format))?.url;

/**
 * Returns the products that complete the look of the displayed product. Returns an empty list while the store still
 * holds the look of the previous product.
 */
export const getLookProducts = createSelector(
  getLookResponse,
  (state: RootState) => getProductPageResponse(state).data.code,
  getVariantDetailResponse,
  ({ previousPid, unbxd }, displayedCode, { data: variantDetails }): readonly UnbxdProduct[] => {
    if (previousPid !== displayedCode) return [];
    return toRecordList(unbxd.response?.products).map((product) => {
      // The backend has more recent images, but they are only loaded when the shopper opens the product's sizes.
      const backendImageUrl = findTileImageUrl(variantDetails[product.productCode ?? '']);
      return {
        ...product,
        imageUrl: [backendImageUrl || product.imageUrl?.[0] || ''],
        name: getEnglishValue(product.name),
        manufacturerName: getEnglishValue(product.manufacturerName),
        color: getEnglishValue(product.color),
      };
    });
  },
);

/** Names under which the web shop uses this code. */
export {
  getLookResponse as completeCollectionResponse,
  lookProductsFailure as completeCollectionFailure,
  lookProductsInit as completeCollectionInit,
  lookProductsRequest as getCompleteCollection,
  lookProductsSuccess as completeCollectionUnbxdSuccess,
  lookReferencesSuccess as completeCollectionSuccess,
  setPreviousLookPid as setCompleteCollectionPreviousPid,
};
