export const INSTORE_REMOVE_ITEM_FROM_BASKET_SUCCESS = 'We have removed one item from your cart.';
export const INSTORE_REMOVE_ITEM_FROM_BASKET_ERROR = 'Remove Item request failed. Try again later.';
export const INSTORE_ADD_ITEM_TO_ONLINE_BASKET_SUCCESS = 'We have moved one item to your online basket.';
export const INSTORE_ADD_ITEM_TO_ONLINE_BASKET_ERROR =
  'Move to online basket request failed. Try again later.';
export const INSTORE_GET_CART_DETAILS_FAILED_POST_LOGIN =
  'Your login request is successful. But could not refresh your cart.';
export const INSTORE_VERIFY_USER_CART_DETAILS_FAILED = "Couldn't valdiate your cart. Please try again.";
