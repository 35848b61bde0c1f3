/** State of the basket in a store, and of the drawers and notifications on its page. */

import { EXTRA_CARRY_BAG } from '@/config/actionTypes';
import type { CheckoutRestrictionMessage } from '@/features/basket/state/cartErrors';
import type { CartItem } from '@/features/basket/state/cartItems';
import type { CartPromotionVoucher } from '@/features/basket/state/cartVouchers';
import type { FormattedCart } from '@/features/basket/state/formattedCart';
import type { CartSummary } from '@/features/basket/state/headerCart';
import { reuseUnchangedParts } from '@/features/basket/state/reuseUnchangedParts';
import { createDrawerSlice, createSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import { createRequestSlice } from '@/services/slices/requestSlice';
import {
  APPLY_COUPON_CODE,
  GET_POTENTIAL_PROMOTION,
  INSTORE_ADD_CARRY_BAG_TO_BASKET,
  INSTORE_ADD_TO_BASKET,
  INSTORE_ENTRY_COUNT,
  INSTORE_GET_CART,
  INSTORE_ITEM_SEARCH,
  REMOVE_COUPON_CODE,
  UPDATE_KVZ_POINTS,
} from './actionTypes';

/** Keeps the old data on the page while a new request runs. */
const KEEP_DATA_DURING_REFRESH = { keepDataOn: ['INIT'] } as const;

const UPDATE_RESTRICTION_MESSAGES = 'UPDATE_SELF_CHECKOUT_RESTRICTIONS_MESSAGES_STATUS';
export const setCheckoutRestrictions = (payload: CheckoutRestrictionMessage[]) => ({
  type: UPDATE_RESTRICTION_MESSAGES,
  payload,
});

/** The shopper's cart in the store. Empty if they have no cart there. */
export const instoreCartDetailsReducer = createRequestSlice<Partial<FormattedCart>>(INSTORE_GET_CART, {
  // Keeps the cart after a failed request, because a cart that can't be loaded isn't necessarily empty.
  keepDataOn: ['INIT', 'REJECTED'],
  dataReducers: {
    [INSTORE_GET_CART.FULFILLED]: (old, cart: Partial<FormattedCart>) => reuseUnchangedParts(old, cart),
  },
  stateReducers: {
    [UPDATE_RESTRICTION_MESSAGES]: (state, checkoutRestrictionsMessages: CheckoutRestrictionMessage[]) => ({
      ...state,
      data: { ...state.data, checkoutRestrictionsMessages },
    }),
  },
});
/** Codes of the products that were scanned since the cart was last loaded, so the loaded cart doesn't contain them. */
export const newlyScannedCodesReducer = createSlice<readonly string[]>([], {
  [INSTORE_GET_CART.FULFILLED]: () => [],
  [INSTORE_ADD_TO_BASKET.FULFILLED]: (codes, { productCode }: { productCode: string }) => [
    ...codes,
    productCode,
  ],
});
export const entryCountDetailsReducer = createRequestSlice<CartSummary>(
  INSTORE_ENTRY_COUNT,
  KEEP_DATA_DURING_REFRESH,
);
export const instoreItemSearchReducer = createRequestSlice<object>(
  INSTORE_ITEM_SEARCH,
  KEEP_DATA_DURING_REFRESH,
);
export const instoreAddToBasketReducer = createRequestSlice<object>(
  INSTORE_ADD_TO_BASKET,
  KEEP_DATA_DURING_REFRESH,
);
export const instoreApplyCouponCodeReducer = createRequestSlice<object>(
  APPLY_COUPON_CODE,
  KEEP_DATA_DURING_REFRESH,
);
export const instoreRemoveCouponCodeReducer = createRequestSlice<object>(
  REMOVE_COUPON_CODE,
  KEEP_DATA_DURING_REFRESH,
);
export const getPotentialPromotionReducer = createRequestSlice<CartPromotionVoucher[] | object | null>(
  GET_POTENTIAL_PROMOTION,
  KEEP_DATA_DURING_REFRESH,
);
export const updateKvzPointsReducer = createRequestSlice<object>(UPDATE_KVZ_POINTS, KEEP_DATA_DURING_REFRESH);
export const instoreAddCarryBagToBasketReducer = createRequestSlice<{ success?: boolean }>(
  INSTORE_ADD_CARRY_BAG_TO_BASKET,
  KEEP_DATA_DURING_REFRESH,
);

export interface CarryBag {
  code: string;
  size?: string;
  dimension?: string;
  price?: number;
}
export const extraCarryBagReducer = createRequestSlice<{ carryBags?: CarryBag[] }>(EXTRA_CARRY_BAG);

export const {
  reducer: instoreBasketShimmerReducer,
  actions: { showInstoreBasketShimmer, hideInstoreBasketShimmer },
} = createSliceWithActions(false, {
  showInstoreBasketShimmer: ['INSTORE_BASKET_SHOW_SHIMMER', () => true],
  hideInstoreBasketShimmer: ['INSTORE_BASKET_HIDE_SHIMMER', () => false],
});

export const {
  reducer: instoreBasketProcessingReducer,
  actions: { showInstoreBasketProcessing, hideInstoreBasketProcessing },
} = createSliceWithActions(false, {
  showInstoreBasketProcessing: ['INSTORE_BASKET_SHOW_PROCESSING_LOADER', () => true],
  hideInstoreBasketProcessing: ['INSTORE_BASKET_HIDE_PROCESSING_LOADER', () => false],
});

export type InstoreDrawer =
  | {
      type: 'SHOW_REMOVE_INSTORE_ITEM_DRAWER' | 'SHOW_MOVE_TO_ONLINE_FROM_INSTORE_ITEM_DRAWER';
      data: CartItem;
    }
  | { type: 'SHOW_INSTORE_CART_PRICE_BREAKUP_DRAWER' | 'SHOW_INSTORE_OFFERS_DRAWER' };

export const {
  reducer: instoreBasketModalReducer,
  actions: { show: showInstoreCartDrawer, hide: hideInstoreCartDrawer, reset: resetInstoreCartDrawer },
} = createDrawerSlice<InstoreDrawer>(
  'INSTORE_BASKET_SHOW_MODAL',
  'INSTORE_BASKET_HIDE_MODAL',
  'INSTORE_BASKET_RESET_MODAL',
);

interface BasketNotification {
  notifyType?: 'success' | 'error';
  notifyMessage?: string;
}

export const {
  reducer: instoreBasketNotificationReducer,
  actions: {
    instoreBasketAppendNotificationMessage: setBasketNotification,
    instoreBasketResetNotificationsState,
  },
} = createSliceWithActions({ show: false } as { show: boolean } & BasketNotification, {
  instoreBasketAppendNotificationMessage: [
    'INSTORE_BASKET_APPEND_NOTIFICATION_MESSAGE',
    (last, notification: BasketNotification) => ({ ...last, show: true, ...notification }),
  ],
  instoreBasketResetNotificationsState: [
    'INSTORE_BASKET_RESET_NOTIFICATION_MESSAGE',
    () => ({ show: false }),
  ],
});

/** Names under which the web shop uses this code. */
export {
  setBasketNotification as instoreBasketAppendNotificationMessage,
  setCheckoutRestrictions as updateSelfCheckoutRestrictionsMessagesStatus,
};
