/** Actions that pages dispatch to load and change the basket in a store. */
import { EXTRA_CARRY_BAG } from '@/config/actionTypes';
import type { CartItem } from '@/features/basket/state/cartItems';
import type { CartPromotionVoucher } from '@/features/basket/state/cartVouchers';
import { createRequestActions } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import {
  APPLY_COUPON_CODE,
  GET_POTENTIAL_PROMOTION,
  HANDLE_USER_LOCATION_CHECK,
  INSTORE_ADD_CARRY_BAG_TO_BASKET,
  INSTORE_BASKET_REMOVE_ITEM,
  INSTORE_MOVE_TO_ONLINE_BASKET,
  ON_BEFORE_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
  REMOVE_COUPON_CODE,
  VERIFY_INSTORE_CART_DETAILS_BEFORE_PAYMENT_REDIRECT,
} from './actionTypes';
import type { CarryBag } from './basket';

/** For requests without parameters. */
type NoQuery = Record<never, never>;

export interface LocationCheckOptions {
  /** Number of failed attempts so far. */
  retryCount?: number;
}
/**
 * Finds the store at the shopper's location, and loads their basket there. If that isn't possible, opens a modal that
 * explains why.
 */
export const startStoreCheck = (payload: LocationCheckOptions = {}) => ({
  type: HANDLE_USER_LOCATION_CHECK,
  payload,
});

/** Loads the basket in the store that the shopper was last found in. */
export const loadInstoreBasket = () => ({
  type: ON_BEFORE_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
  payload: {},
});

/**
 * Removes an item from the basket. Then shows a notification and closes the drawer. Ignored while another change of the
 * basket is running.
 */
export const { start: instoreBasketRemoveItem } = createRequestActions<CartItem, never>(
  INSTORE_BASKET_REMOVE_ITEM,
);
/** Moves an item to the online basket, in the same way. */
export const { start: instoreMoveToOnlineBasket } = createRequestActions<CartItem, never>(
  INSTORE_MOVE_TO_ONLINE_BASKET,
);

/** Loads the carry bags that the store sells. */
export const extraCarryBags = {
  ...createRequestActions<NoQuery, { carryBags?: CarryBag[] }>(EXTRA_CARRY_BAG),
  read: (state: RootState) => state.extraCarryBagReducer,
};

export interface CarryBagSelection {
  items: { itemID: string; quantity: number }[];
}
/** Adds carry bags to the basket, and then does the same as `proceedToInstorePayment`. */
export const { init: instoreAddCarryBagToBasketInit, start: instoreAddCarryBagToBasket } =
  createRequestActions<CarryBagSelection, { success?: boolean }>(INSTORE_ADD_CARRY_BAG_TO_BASKET);
/** Opens the payment if the shopper is still in the store and their basket can be paid. */
export const proceedToInstorePayment = () => ({
  type: VERIFY_INSTORE_CART_DETAILS_BEFORE_PAYMENT_REDIRECT,
});

export interface Coupon {
  couponCode: string;
}
export const applyCouponRequest = {
  ...createRequestActions<Coupon, object>(APPLY_COUPON_CODE),
  read: (state: RootState) => state.instoreApplyCouponCodeReducer,
};
export const removeCouponRequest = {
  ...createRequestActions<Coupon, object>(REMOVE_COUPON_CODE),
  read: (state: RootState) => state.instoreRemoveCouponCodeReducer,
};

/** Loads the store's current offers. */
export const potentialPromotions = {
  ...createRequestActions<NoQuery, CartPromotionVoucher[]>(GET_POTENTIAL_PROMOTION),
  read: (state: RootState) => state.getPotentialPromotionReducer,
};

/** Names under which the web shop uses this code. */
export {
  loadInstoreBasket as onBeforeSelfCheckoutBasketPageLoadAction,
  proceedToInstorePayment as verifyInstoreCartDetailsBeforeRedirectToPayment,
  startStoreCheck as handleUserLocationCheck,
};
