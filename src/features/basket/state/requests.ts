/** Actions that the pages dispatch to load or change the basket. */
import {
  BASKET_ADD_REMOVED_ITEM_TO_BASKET,
  CANCEL_PROCEED,
  FETCH_PINCODE_SERVICEABILITY_DATA,
  GET_USER_FAVIOURATE_ITEMS,
  INITIATE_APPLY_VOUCHER,
  INITIATE_REMOVE_VOUCHER,
  ON_AFTER_BASKET_PAGE_LOAD_SAGA,
  ON_BEFORE_BASKET_PAGE_LOAD_SAGA,
  REMOVE_ITEM_FROM_BASKET,
  RESET_BASKET_PAGE_STATE,
  UPDATE_BASKET_ITEM_QTY,
  VERIFY_USER_CART_DETAILS_SAGA_BEFORE_PAYMENT_REDIRECT,
  WATCH_ADD_BASKET_ITEM_TO_FAVOURITE_LIST,
  WATCH_ADD_FAVOURITE_ITEM_TO_BASKET,
  WATCH_UPDATE_CART_AFTER_USER_LOGIN_IN_CART_PAGE,
} from './actionTypes';
import type { CartItem } from './cartItems';
import type { VoucherType } from './messages';
import type { UndoItem } from './page';

const createRequestAction =
  <Payload = void>(type: string) =>
  (payload: Payload) => ({ type, payload });

export interface BasketPageLoad {
  /** Shows a spinner instead of the basket while it loads. */
  showHideShimmer?: boolean;
  /** Shows an overlay over the old items while the basket loads. Ignored if `showHideShimmer` is true. */
  showHideLoader?: boolean;
}
export const WITH_SPINNER: BasketPageLoad = { showHideShimmer: true };
export const WITH_LOADING_OVERLAY: BasketPageLoad = { showHideLoader: true };

export const loadBasketPage = createRequestAction<BasketPageLoad>(ON_BEFORE_BASKET_PAGE_LOAD_SAGA);
export const reloadBasketPage = createRequestAction<BasketPageLoad>(ON_AFTER_BASKET_PAGE_LOAD_SAGA);
export const resetBasketPageRelatedReduxStates = createRequestAction(RESET_BASKET_PAGE_STATE);
export const refreshBasketAfterSignInAction = createRequestAction(
  WATCH_UPDATE_CART_AFTER_USER_LOGIN_IN_CART_PAGE,
);
export const fetchPinCodeServiceabilityDetails = createRequestAction<{ pinCode: string }>(
  FETCH_PINCODE_SERVICEABILITY_DATA,
);
export const verifyCartAndOpenCheckoutAction = createRequestAction(
  VERIFY_USER_CART_DETAILS_SAGA_BEFORE_PAYMENT_REDIRECT,
);
/** Cancels the check of the cart that "PROCEED" has started. */
export const cancelProceed = createRequestAction(CANCEL_PROCEED);

export const removeItemFromBasketAction = createRequestAction<CartItem>(REMOVE_ITEM_FROM_BASKET);
export const addRemovedItemToBasketAction = createRequestAction<UndoItem>(BASKET_ADD_REMOVED_ITEM_TO_BASKET);
export interface QuantityChange {
  item: CartItem;
  newQuantity: number;
}
export const updateBasketItemQtyAction = createRequestAction<QuantityChange>(UPDATE_BASKET_ITEM_QTY);

interface Voucher {
  voucherType: VoucherType;
  /**
   * If true, the result is reported with the events of the new offers section, otherwise with those of the old section.
   */
  isNewPromoCodeCall?: boolean;
}
export interface VoucherToApply extends Voucher {
  /** Code of a refund voucher. Missing for a promo code, which is read from the state of the promo code form. */
  refundCode?: string;
  /** Whether the shopper tapped on the offer in the basket instead of one in the drawer. */
  fromCard?: boolean;
}
export const applyVoucherAction = createRequestAction<VoucherToApply>(INITIATE_APPLY_VOUCHER);
export interface VoucherToRemove extends Voucher {
  voucherCode: string;
}
export const removeVoucherAction = createRequestAction<VoucherToRemove>(INITIATE_REMOVE_VOUCHER);

export const loadBasketFavourites = createRequestAction(GET_USER_FAVIOURATE_ITEMS);
export const addBasketItemToFavouriteListAction = createRequestAction<CartItem>(
  WATCH_ADD_BASKET_ITEM_TO_FAVOURITE_LIST,
);
/** A favourite that the shopper adds to the basket, or an item whose move to the favourites is undone. */
export interface FavouriteToBasket {
  /** Code of the size, or of the product if it has only one size. */
  productcode: string;
  colorVariantCode: string;
  /** Only set for an undo. Otherwise one unit is added. */
  quantity?: number;
  /** Id of the favourite if the shopper has chosen its size. */
  favouriteEntryInSession?: string;
  requestType?: UndoItem['requestType'];
  wasFavourite?: UndoItem['wasFavourite'];
}
export const addFavouriteItemToBasketAction = createRequestAction<FavouriteToBasket>(
  WATCH_ADD_FAVOURITE_ITEM_TO_BASKET,
);

/** Names under which the web shop uses this code. */
export {
  loadBasketFavourites as userFaviourateItems,
  loadBasketPage as onBeforeBasketPageLoadAction,
  refreshBasketAfterSignInAction as updateUserCartPagePostLogin,
  reloadBasketPage as onAfterBasketPageLoadAction,
  verifyCartAndOpenCheckoutAction as verifyCartDetailsBeforeRedirectToPayment,
};
