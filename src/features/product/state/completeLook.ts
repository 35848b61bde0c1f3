/** The products that complete the look: named by the commerce services, described by the search service. */

import { createSelector } from 'reselect';
import { COMPLETE_COLLECTION_REQUEST } from '@/config/actionTypes';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { isRecord, toList, toRecordList } from '@/services/records';
import { merge } from '@/services/slices/plainSlice';
import { RESPONSE_RECEIVED, requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { productPageResponse } from './productPage';
import { getVariantDetail, type VariantDetail } from './quickAdd';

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
  /** The route that asks. */
  page: string;
  pid: string;
  /** The basket, whose products the services then mark. */
  cart?: string;
  unbxdUserId?: string;
}

/** The product that the section asked for last, so that it doesn't ask twice. */
interface PreviousProduct {
  previousPid: string;
}

export const {
  init: completeCollectionInit,
  start: getCompleteCollection,
  success: completeCollectionSuccess,
  failure: completeCollectionFailure,
} = requestActions<LookRequest, ProductReferences>(COMPLETE_COLLECTION_REQUEST);
export const completeCollectionUnbxdSuccess = (payload: LookProducts) => ({
  type: COMPLETE_COLLECTION_REQUEST.UNBXDFULFILLED,
  payload,
});
export const setCompleteCollectionPreviousPid = (payload: PreviousProduct) => ({
  type: COMPLETE_COLLECTION_REQUEST.SET_PREVIOUS_PID,
  payload,
});

const clearProducts = <State>(state: State) => ({ ...state, unbxd: {} });

export const completeCollectionReducer = requestSlice<
  ProductReferences,
  PreviousProduct & { unbxd: LookProducts }
>(COMPLETE_COLLECTION_REQUEST, {
  extra: { unbxd: {}, previousPid: '' },
  cases: {
    [COMPLETE_COLLECTION_REQUEST.INIT]: clearProducts,
    [COMPLETE_COLLECTION_REQUEST.REJECTED]: clearProducts,
    [COMPLETE_COLLECTION_REQUEST.UNBXDFULFILLED]: (state, unbxd: LookProducts) => ({
      ...state,
      ...RESPONSE_RECEIVED,
      unbxd,
    }),
    [COMPLETE_COLLECTION_REQUEST.SET_PREVIOUS_PID]: merge,
  },
});

export const completeCollectionResponse = (state: RootState) => state.completeCollectionReducer;

/** The search service gives some texts for each language. */
const getEnglishText = <Text>(text: Text) => (isRecord(text) && 'en' in text ? (text.en as Text) : text);

const TILE_IMAGE_FORMATS = ['carouselWeb', 'kvnMobileProduct'];
const findTileImageUrl = ({ images }: VariantDetail = {}) =>
  toList(images).find(({ format = '' }) => TILE_IMAGE_FORMATS.includes(format))?.url;

/** The look of the product on show. For a moment the record still holds that of the product before. */
export const getLookProducts = createSelector(
  completeCollectionResponse,
  (state: RootState) => productPageResponse(state).data.code,
  getVariantDetail,
  ({ previousPid, unbxd }, code, { data: details }): readonly UnbxdProduct[] =>
    previousPid !== code
      ? []
      : toRecordList(unbxd.response?.products).map((product) => ({
          ...product,
          // The services know the newest picture; they are asked once the shopper wants a size.
          imageUrl: [findTileImageUrl(details[product.productCode ?? '']) || product.imageUrl?.[0] || ''],
          name: getEnglishText(product.name),
          manufacturerName: getEnglishText(product.manufacturerName),
          color: getEnglishText(product.color),
        })),
);
