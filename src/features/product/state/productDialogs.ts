/** State of the product page's dialogs. The dialogs for choosing a colour or size are in `productForm.ts`. */

import {
  COLOR_AUTO_SCROLL,
  GIFT_CARD_RECEIVER_DETAILS_MODAL,
  GO_TO_BASKET_TEXT,
  PRODUCT_DETAIL,
  REVIEW_MODAL,
} from '@/config/actionTypes';
import type { AddToBasketResponse } from '@/features/basket/state/addToBasket';
import { createDialogSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

interface ReviewOutcome {
  /** Whether the page thanks the shopper for a review that they have just sent. */
  showThankMsg?: boolean;
}

type Panel = 'overview' | 'review' | 'dimension' | 'feature' | 'stylenote';

/** Dialog with details of the product. It has one field for each panel, which is true while that panel is open. */
interface DetailsDialog extends Record<Panel, boolean> {
  detailsOpen: boolean;
  /** Whether the panel with the reviews was closed. The app doesn't use this. */
  closeReview: boolean;
  data: ReviewOutcome;
}

const ALL_CLOSED: DetailsDialog = {
  detailsOpen: false,
  overview: false,
  review: false,
  dimension: false,
  feature: false,
  stylenote: false,
  closeReview: false,
  data: {},
};

const openPanel =
  (panel: Panel) =>
  ({ data }: DetailsDialog): DetailsDialog => ({ ...ALL_CLOSED, detailsOpen: true, [panel]: true, data });

const detailsSlice = createSliceWithActions(ALL_CLOSED, {
  openOverviewDialog: [PRODUCT_DETAIL.PRODUCT_OVERVIEW_OPEN, openPanel('overview')],
  openReviewDialog: [PRODUCT_DETAIL.PRODUCT_REVIEW_OPEN, openPanel('review')],
  openFeatureDialog: [PRODUCT_DETAIL.PRODUCT_FEATURE_OPEN, openPanel('feature')],
  openDimensionDialog: [PRODUCT_DETAIL.PRODUCT_DIMENSION_OPEN, openPanel('dimension')],
  openStylenoteDialog: [PRODUCT_DETAIL.PRODUCT_STYLENOTE_OPEN, openPanel('stylenote')],
  closeReviewDialog: [
    PRODUCT_DETAIL.PRODUCT_REVIEW_CLOSE,
    (_dialog, data: ReviewOutcome = {}) => ({ ...ALL_CLOSED, closeReview: true, data }),
  ],
  closeDetailDialog: [PRODUCT_DETAIL.PRODUCT_DETAIL_CLOSE, () => ALL_CLOSED],
  productHeaderInit: [PRODUCT_DETAIL.PRODUCT_DETAIL_INIT, () => ({ ...ALL_CLOSED, closeReview: true })],
});
export const productOverviewReducer = detailsSlice.reducer;
export const {
  openOverviewDialog,
  openReviewDialog,
  openFeatureDialog,
  openDimensionDialog,
  openStylenoteDialog,
  closeReviewDialog,
  closeDetailDialog: closeDetailsDialog,
  productHeaderInit: resetDetailsDialog,
} = detailsSlice.actions;
export const getDetailsDialog = (state: RootState) => state.productOverviewReducer;

export const showReviewModalReducer = createDialogSlice(REVIEW_MODAL);
export const showReviewModal = () => ({ type: REVIEW_MODAL.SHOW });
export const hideReviewModal = () => ({ type: REVIEW_MODAL.HIDE });
export const getReviewModal = (state: RootState) => state.showReviewModalReducer;

export const giftCardReceiverModalReducer = createDialogSlice(GIFT_CARD_RECEIVER_DETAILS_MODAL);
export const showGiftCardForm = () => ({ type: GIFT_CARD_RECEIVER_DETAILS_MODAL.SHOW });
export const hideGiftCardForm = () => ({ type: GIFT_CARD_RECEIVER_DETAILS_MODAL.HIDE });
export const getGiftCardModal = (state: RootState) => state.giftCardReceiverModalReducer;

/**
 * Contents of the cart. If the chosen product is already there, the main button of the product page opens the basket
 * instead of adding the product again.
 */
export interface BasketButtonData {
  basketResponse?: Pick<AddToBasketResponse, 'productsQuantity'>;
}
/** `show` means that the button opens the basket. */
const INITIAL_BASKET_BUTTON: { show: boolean; data: BasketButtonData } = { show: false, data: {} };

const basketButtonSlice = createSliceWithActions(INITIAL_BASKET_BUTTON, {
  showGoToBasketText: [
    GO_TO_BASKET_TEXT.SHOW,
    (_button, data: BasketButtonData = {}) => ({ show: true, data }),
  ],
  hideGoToBasketText: [
    GO_TO_BASKET_TEXT.HIDE,
    (_button, data: BasketButtonData = {}) => ({ show: false, data }),
  ],
});
export const goToBasketTextReducer = basketButtonSlice.reducer;
export const { showGoToBasketText, hideGoToBasketText } = basketButtonSlice.actions;
export const isGoToBasketShown = (state: RootState) => state.goToBasketTextReducer.show;
export const getGoToBasketData = (state: RootState) => state.goToBasketTextReducer.data;

/**
 * Whether the list of colours must scroll to the chosen colour. The app ignores this, because its list always scrolls.
 */
const colorScrollSlice = createSliceWithActions(
  { autoScroll: false },
  {
    colorComponentScroll: [COLOR_AUTO_SCROLL.START, () => ({ autoScroll: true })],
    colorComponentScrollInit: [COLOR_AUTO_SCROLL.INIT, () => ({ autoScroll: false })],
  },
);
export const colorAutoScrollReducer = colorScrollSlice.reducer;
export const { colorComponentScroll: requestColorScroll, colorComponentScrollInit: resetColorScroll } =
  colorScrollSlice.actions;
export const shouldScrollToColor = (state: RootState) => state.colorAutoScrollReducer.autoScroll;

/** Names under which the web shop uses this code. */
export {
  closeDetailsDialog as closeDetailDialog,
  getDetailsDialog as productOverview,
  getGiftCardModal as giftCardModalReducer,
  getGoToBasketData as showGoToBasketData,
  getReviewModal as getShowReviewModalData,
  isGoToBasketShown as showGoToBasketTextReducer,
  requestColorScroll as colorComponentScroll,
  resetColorScroll as colorComponentScrollInit,
  resetDetailsDialog as productHeaderInit,
  shouldScrollToColor as getColorScrollState,
};
