/** Messages about changes of the basket, and the names of its requests. */

export const APPLY_VOUCHER_METHOD_NAME = 'applyVoucherApi';
export const REMOVE_VOUCHER_METHOD_NAME = 'removeVoucherApi';
export const UPDATE_BASKET_ITEM_QTY_METHOD_NAME = 'updateBasketItemQtyApi';

// Loading the basket, and checking a pincode
export const SOMETHING_WENT_WRONG_TRY_LATER = 'Something went wrong. Please try later.';
export const PINCODE_NOT_FOUND_MESSAGE = "We're sorry! This pincode is either invalid or not-serviceable";
export const GET_CART_DETAILS_FAILED_POST_LOGIN =
  'Your login request is successful. But could not refresh your cart.';
export const GET_FAVOURITES_LIST_FAILED_POST_LOGIN =
  'Your login request is successful. But could not refresh your favourites list.';
export const UPDATE_USER_CART_AFTER_USER_LOGIN_FAILED = 'Your cart update failed. Please try again later.';

// Removing or restoring an item, and changing its quantity
export const REMOVE_ITEM_FROM_BASKET_SUCCESS = 'We have removed this item from your cart.';
export const REMOVE_ITEM_FROM_BASKET_ERROR = 'Remove Item request failed. Try again later.';
export const UPDATE_CART_DETAILS_ERROR_POST_REMOVE_ITEM_API_SUCCESS =
  "We have removed this item from your cart.. But couldn't able to refresh your cart.";
export const BASKET_ADD_REMOVED_ITEM_TO_BASKET_SUCCESS = 'Item has been restored to your cart';
export const ADD_TO_BASKET_FAILED_MESSAGE = 'Add item to basket failed. Try later.';
export const BASKET_FETCH_CART_DETAIL_ERROR_POST_ADD_ITEM_TO_BASKET =
  "Item added to cart. But couldn't able to refresh your cart.";
export const UPDATE_BASKET_ITEM_QTY_SUCCESS = 'Item quantity updated successfully';
export const UPDATE_BASKET_ITEM_QTY_ERROR = 'Update Item quantity failed. Try again later.';
export const UPDATE_CART_DETAILS_ERROR_POST_UPDATE_ITEM_QTY_API_SUCCESS =
  "Item quantity updated successfully. But couldn't able to refresh your cart.";

const ITEM_LEVEL_ADD_TO_BASKET_ERRORS_LIST = new Map([
  ['InsufficientStockError', 'Stock not available try again later.'],
  ['UnknownIdentifierError', 'Item not found'],
]);
/** Returns the message for a product that couldn't be added, by the type of the backend's error. */
export const getAddToBasketErrorMessage = (errorType: string) =>
  ITEM_LEVEL_ADD_TO_BASKET_ERRORS_LIST.get(errorType) ?? ADD_TO_BASKET_FAILED_MESSAGE;

// Moving products between the basket and the favourites
export const ADD_BASKET_ITEM_TO_FAVOURITE_LIST_SUCCESS_MESSAGE = 'We have moved this item to favourites.';
export const ADD_BASKET_ITEM_TO_FAVOURITE_LIST_ERROR_MESSAGE =
  'Add item to favourite list is failed. Try later.';
export const UPDATE_CART_DETAILS_ERROR_POST_ADD_BASKET_ITEM_TO_FAVIOURATE_LIST =
  "We have moved this item to favourites. But couldn't refresh your cart and favourites list.";
export const ADD_FAVIOURATE_ITEM_TO_CART_SUCCESS_MESSAGE =
  'Congratulations! Product(s) have been added to cart.';
export const ADD_FAVIOURATE_ITEM_TO_CART_ERROR_MESSAGE = 'Add favourite item to basket failed. Try later.';
export const UPDATE_CART_DETAILS_ERROR_POST_ADD_FAVIOURATE_ITEM_TO_CART =
  "Item added to your basket. But couldn't refresh your cart and favourites list.";
export const REMOVE_ITEM_FROM_FAVOURITE_LIST_ERROR_MESSAGE_POST_ADD_FAVIOURATE_ITEM_TO_CART =
  "Item added to your basket. But couldn't able remove from your favourites list.";
export const GET_FAVOURITE_LIST_ERROR_MESSAGE_POST_ADD_FAVIOURATE_ITEM_TO_CART =
  "Item added to your basket. But couldn't refresh favourites list.";

// Vouchers
export const APPLY_VOUCHER_SUCCESS = 'Voucher has been successfully applied to your basket.';
export const APPLY_VOUCHER_ERROR = 'Apply voucher request failed. Please try again later.';
export const INCORRECT_REFUND_VOUCHER_CODE =
  'Incorrect Refund Voucher code. Please try with correct voucher code.';
export const UPDATE_CART_DETAILS_ERROR_POST_APPLY_VOUCHER_API_SUCCESS =
  "Voucher applied successfully. But couldn't able to refresh your cart.";
export const PROMO_VOUCHER_REMOVED_SUCCESSFULY = 'Promo voucher removed successfully';
export const REFUND_VOUCHER_REMOVED_SUCCESSFULY = 'Voucher removed successfully';
export const REMOVE_PROMO_VOUCHER_FAILED = 'Remove Promo Voucher failed. Try later.';
export const REMOVE_REFUND_VOUCHER_FAILED = 'Remove Refund Voucher failed. Try later.';
export const UPDATE_CART_DETAILS_ERROR_POST_REMOVE_PROMO_VOUCHER_API_SUCCESS =
  "Promo voucher removed successfully. But couldn't able to refresh your cart.";
export const UPDATE_CART_DETAILS_ERROR_POST_REMOVE_REFUND_VOUCHER_API_SUCCESS =
  "Voucher removed successfully. But couldn't able to refresh your cart.";

const LIMIT_EXCEEDED = "We're sorry, you've already used a voucher";
export const VOUCHER_ALREADY_APPLIED = 'This voucher is already applied, please enter a different voucher';
const NOT_REDEEMABLE = 'voucher.cannot.be.redeemed';
/** Says "select" instead of "enter", because the shopper chooses a promo code from a list. */
const PROMO_CODE_NOT_REDEEMABLE_MESSAGE =
  'This voucher can not be redeemed, please select a different voucher';
const VOUCHER_ERROR_MESSAGES = new Map([
  ['voucher.not.found', "We're sorry this promo code is invalid. Please try again"],
  ['voucher.already.applied', VOUCHER_ALREADY_APPLIED],
  [NOT_REDEEMABLE, 'This voucher can not be redeemed, please enter a different voucher'],
  ['voucher.apply.limit.exceeded', LIMIT_EXCEEDED],
  ['voucher.apply.limit.concept.exceeded', LIMIT_EXCEEDED],
]);
/** Returns the message for a rejected voucher. If the app has no message for the reason, returns the reason itself. */
export function getVoucherErrorMessage(reason: string, voucherType: VoucherType) {
  if (reason === NOT_REDEEMABLE && voucherType === 'PROMO_VOUCHER') return PROMO_CODE_NOT_REDEEMABLE_MESSAGE;
  return VOUCHER_ERROR_MESSAGES.get(reason) ?? reason;
}
export type VoucherType = 'PROMO_VOUCHER' | 'REFUND_VOUCHER';

/** Names under which the web shop uses this code. */
export {
  ADD_TO_BASKET_FAILED_MESSAGE as BASKET_ADD_REMOVED_ITEM_TO_BASKET_ERROR,
  getAddToBasketErrorMessage as getAddToBasketItemLevelErrorMessage,
};
