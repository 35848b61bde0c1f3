/**
 * State for recommended products that the shopper adds to the cart without opening their pages: the available sizes,
 * and what the shopper has chosen.
 */

import { GET_VARIANT, QUICK_VIEW, STL_SIZE_MODAL } from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import type { GalleryRendition } from './productData';

/** Object with one entry for each product. The keys are the product codes. */
interface ByProduct<Entry> {
  [objectID: string]: Entry | undefined;
}

interface ProductKey {
  objectID: string;
}

interface QuickColor {
  name?: string;
  selectedColorIndex?: number;
  selectedColor?: string;
}

export interface QuickSize {
  /** Name of the size. */
  key?: string;
  code?: string;
  /** Number of pieces in stock. */
  inStock?: number;
}

interface QuickView {
  color: ByProduct<QuickColor>;
  size: ByProduct<QuickSize>;
  /** Whether the product was added to the cart. */
  submitted: ByProduct<boolean>;
  prod: object;
}

const NOTHING_CHOSEN: QuickView = { color: {}, size: {}, submitted: {}, prod: {} };

const quickViewSlice = createSliceWithActions(NOTHING_CHOSEN, {
  selectColor: [
    QUICK_VIEW.SELECTCOLOR,
    (state, { objectID, data }: ProductKey & { data: QuickColor }) => ({
      ...state,
      color: { ...state.color, [objectID]: data },
    }),
  ],
  selectSize: [
    QUICK_VIEW.SELECTSIZE,
    (state, { objectID, data }: ProductKey & { data: QuickSize }) => ({
      ...state,
      size: { ...state.size, [objectID]: data },
    }),
  ],
  submittedProd: [
    QUICK_VIEW.SUBMITTED,
    (state, { objectID }: ProductKey) => ({ ...state, submitted: { ...state.submitted, [objectID]: true } }),
  ],
  selectProduct: [QUICK_VIEW.SELECTPRODUCT, (state, prod: object) => ({ ...state, prod })],
  deSelectProduct: [QUICK_VIEW.DESELECTPRODUCT, (state) => ({ ...state, prod: {} })],
  quickViewInit: [QUICK_VIEW.INIT, () => NOTHING_CHOSEN],
});
export const quickViewReducer = quickViewSlice.reducer;
export const {
  selectColor,
  selectSize,
  submittedProd: markProductAsAdded,
  selectProduct,
  deSelectProduct,
  quickViewInit,
} = quickViewSlice.actions;

export const getQuickView = (state: RootState) => state.quickViewReducer;

export interface VariantDetail {
  variantOptions?: {
    code?: string;
    size?: string;
    stock?: { stockLevel?: number; stockLevelStatus?: { code?: string } };
  }[];
  images?: GalleryRendition[];
}

export const {
  init: variantRequestInit,
  start: variantRequest,
  success: variantRequestSuccess,
  failure: variantRequestFailure,
} = createRequestActions<ProductKey & { id: string }, ProductKey & VariantDetail>(GET_VARIANT);
export const variantDetailReducer = createRequestSlice<ByProduct<VariantDetail>>(GET_VARIANT, {
  dataReducers: {
    [GET_VARIANT.FULFILLED]: (details, detail: ProductKey & VariantDetail) => ({
      ...details,
      [detail.objectID]: detail,
    }),
  },
});

export const getVariantDetailResponse = (state: RootState) => state.variantDetailReducer;
export const isVariantDetailFetched = (state: RootState) => state.variantDetailReducer.fetched;
export const isVariantDetailFetching = (state: RootState) => state.variantDetailReducer.fetching;

/** Initial state of the sheet in which the shopper chooses the size of a product of the look. */
const CLOSED_SIZE_SHEET: { show: boolean; data: Partial<ProductKey> } = { show: false, data: {} };

const sizeSheetSlice = createSliceWithActions(CLOSED_SIZE_SHEET, {
  showStlSizeModal: [STL_SIZE_MODAL.SHOW, (_sheet, data: ProductKey) => ({ show: true, data })],
  hideStlSizeModal: [STL_SIZE_MODAL.HIDE, () => CLOSED_SIZE_SHEET],
});
export const stlSizeReducer = sizeSheetSlice.reducer;
export const { showStlSizeModal: showLookSizeSheet, hideStlSizeModal: hideLookSizeSheet } =
  sizeSheetSlice.actions;

export const isLookSizeSheetOpen = (state: RootState) => state.stlSizeReducer.show;
/** Returns the code of the look's product whose size the shopper is choosing. Empty if the sheet is closed. */
export const getProductCodeInSizeSheet = (state: RootState) => state.stlSizeReducer.data.objectID ?? '';

/** Names under which the web shop uses this code. */
export {
  getProductCodeInSizeSheet as stlSelectedProduct,
  getQuickView as quickViewReducerResponse,
  getVariantDetailResponse as getVariantDetail,
  hideLookSizeSheet as hideStlSizeModal,
  isLookSizeSheetOpen as stlSizeSelector,
  isVariantDetailFetched as getVariantDetailFetched,
  isVariantDetailFetching as getVariantDetailFetching,
  markProductAsAdded as submittedProd,
  showLookSizeSheet as showStlSizeModal,
};
