/** What pages ask of the workers for shopping in a store. */
import { EXTRA_CARRY_BAG } from '@/config/actionTypes';
import type { CartItem } from '@/features/basket/state/cartItems';
import type { CartPromotionVoucher } from '@/features/basket/state/cartVouchers';
import { requestActions } from '@/services/slices/requestSlice';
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

/** None of these requests says more than that it is wanted. */
type NoQuery = Record<never, never>;

export interface LocationCheckOptions {
  /** How often it has been tried in vain. */
  retryCount?: number;
}
/** Finds the store that the shopper stands in, then their basket there; or opens the modal that says why not. */
export const handleUserLocationCheck = (payload: LocationCheckOptions = {}) => ({
  type: HANDLE_USER_LOCATION_CHECK,
  payload,
});

/** The basket in the store that the shopper was last found in. */
export const onBeforeSelfCheckoutBasketPageLoadAction = () => ({
  type: ON_BEFORE_SELF_CHECKOUT_BASKET_PAGE_LOAD_SAGA,
  payload: {},
});

/** Both show how they end, and close the drawer. Meanwhile, further ones do nothing. */
export const { start: instoreBasketRemoveItem } = requestActions<CartItem, never>(INSTORE_BASKET_REMOVE_ITEM);
export const { start: instoreMoveToOnlineBasket } = requestActions<CartItem, never>(
  INSTORE_MOVE_TO_ONLINE_BASKET,
);

/** The bags that the store sells. */
export const extraCarryBags = {
  ...requestActions<NoQuery, { carryBags?: CarryBag[] }>(EXTRA_CARRY_BAG),
  read: (state: RootState) => state.extraCarryBagReducer,
};

export interface CarryBagSelection {
  items: { itemID: string; quantity: number }[];
}
/** Ends in the check before the payment, as the next one does. */
export const { init: instoreAddCarryBagToBasketInit, start: instoreAddCarryBagToBasket } = requestActions<
  CarryBagSelection,
  { success?: boolean }
>(INSTORE_ADD_CARRY_BAG_TO_BASKET);
/** Leads to the payment, unless something is against it. */
export const verifyInstoreCartDetailsBeforeRedirectToPayment = () => ({
  type: VERIFY_INSTORE_CART_DETAILS_BEFORE_PAYMENT_REDIRECT,
});

export interface Coupon {
  couponCode: string;
}
export const applyCouponRequest = {
  ...requestActions<Coupon, object>(APPLY_COUPON_CODE),
  read: (state: RootState) => state.instoreApplyCouponCodeReducer,
};
export const removeCouponRequest = {
  ...requestActions<Coupon, object>(REMOVE_COUPON_CODE),
  read: (state: RootState) => state.instoreRemoveCouponCodeReducer,
};

/** What the store offers at the moment. */
export const potentialPromotions = {
  ...requestActions<NoQuery, CartPromotionVoucher[]>(GET_POTENTIAL_PROMOTION),
  read: (state: RootState) => state.getPotentialPromotionReducer,
};
