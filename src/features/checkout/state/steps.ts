/** The shopper's current step in the checkout. Before the first step, the state is 0 or an empty text. */
import { canBasketSkipShipping } from '@/features/basket/state/cart';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import { getDefaultAddressStateGC, getEnablePaymentSectionsStatus } from './page';
import { getShippingDetailsApiStatus } from './shipping';

export const CHECKOUT_STEP = { BASKET: 1, SHIPPING: 2, PAYMENT: 3 } as const;
/** Steps for a cart that contains only gift cards, which skips shipping. */
export const GIFT_CARD_STEP = { BASKET: 1, PAYMENT: 2 } as const;

export const DEFAULT_USER_CHECKOUT_STATE = 0;

export const {
  reducer: userCheckoutStateReducer,
  actions: { updateUserCheckoutStateAction, resetUserCheckoutStateAction },
} = createSliceWithActions(DEFAULT_USER_CHECKOUT_STATE as number | '', {
  updateUserCheckoutStateAction: ['CHECKOUT_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
  resetUserCheckoutStateAction: ['CHECKOUT_RESET_USER_CHECKOUT_STATE', () => ''],
});

/** The current step if the cart contains only gift cards: one of `GIFT_CARD_STEP`. */
export const {
  reducer: gcCheckoutStateReducer,
  actions: { updateGcCheckoutStateAction },
} = createSliceWithActions(DEFAULT_USER_CHECKOUT_STATE as number, {
  updateGcCheckoutStateAction: ['ONLY_GC_CHECKOUT_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
});

export const getUserCheckoutState = (state: RootState) =>
  state.checkout.userCheckoutState || CHECKOUT_STEP.BASKET;
export const getOnlyGcUserCheckoutState = (state: RootState) =>
  state.checkout.gcCheckoutState || GIFT_CARD_STEP.BASKET;

/**
 * Checks whether the shopper is in the payment step. The payment sections alone don't say this, because they stay
 * enabled after an order until the next checkout starts to load.
 */
export const isPaymentStepShown = (state: RootState) =>
  getUserCheckoutState(state) === CHECKOUT_STEP.PAYMENT && getEnablePaymentSectionsStatus(state);

/** Checks whether the checkout has started to load. Until then, the store may still contain the previous checkout. */
const hasCheckoutStarted = (state: RootState) => getUserCheckoutState(state) !== CHECKOUT_STEP.BASKET;

export const areShippingDetailsLoaded = (state: RootState) =>
  hasCheckoutStarted(state) && getShippingDetailsApiStatus(state);

/**
 * Checks whether the checkout has no shipping step, because the order contains only gift cards, and the shopper has an
 * address for the bill. Until the checkout has loaded, the data of the basket decides.
 */
export function hasNoShippingStep(state: RootState) {
  const isGiftCardOrder = hasCheckoutStarted(state) && getDefaultAddressStateGC(state);
  return isGiftCardOrder || (!areShippingDetailsLoaded(state) && canBasketSkipShipping(state));
}
