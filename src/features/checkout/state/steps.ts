/** The shopper's current step in the checkout. Before the first step, the state is 0 or an empty text. */
import { canBasketSkipShipping } from '@/features/basket/state/cart';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import { arePaymentSectionsShown, hasGiftCardBillingAddress } from './page';
import { areShippingDetailsFetched } from './shipping';

export const CHECKOUT_STEP = { BASKET: 1, SHIPPING: 2, PAYMENT: 3 } as const;
/** Steps for a cart that contains only gift cards, which skips shipping. */
export const GIFT_CARD_STEP = { BASKET: 1, PAYMENT: 2 } as const;

export const DEFAULT_USER_CHECKOUT_STATE = 0;

export const {
  reducer: userCheckoutStateReducer,
  actions: { updateCheckoutStep, resetCheckoutStep },
} = createSliceWithActions(DEFAULT_USER_CHECKOUT_STATE as number | '', {
  updateCheckoutStep: ['CHECKOUT_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
  resetCheckoutStep: ['CHECKOUT_RESET_USER_CHECKOUT_STATE', () => ''],
});

/** The current step if the cart contains only gift cards: one of `GIFT_CARD_STEP`. */
export const {
  reducer: gcCheckoutStateReducer,
  actions: { updateGiftCardStep },
} = createSliceWithActions(DEFAULT_USER_CHECKOUT_STATE as number, {
  updateGiftCardStep: ['ONLY_GC_CHECKOUT_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
});

export const getCheckoutStep = (state: RootState) => state.checkout.userCheckoutState || CHECKOUT_STEP.BASKET;
export const getGiftCardStep = (state: RootState) => state.checkout.gcCheckoutState || GIFT_CARD_STEP.BASKET;

/**
 * Checks whether the shopper is in the payment step. `arePaymentSectionsShown` alone doesn't say this, because it stays
 * true after an order until the next checkout starts to load.
 */
export const isPaymentStepShown = (state: RootState) =>
  getCheckoutStep(state) === CHECKOUT_STEP.PAYMENT && arePaymentSectionsShown(state);

/** Checks whether the checkout has started to load. Until then, the store may still contain the previous checkout. */
const hasCheckoutStarted = (state: RootState) => getCheckoutStep(state) !== CHECKOUT_STEP.BASKET;

/** Unlike `areShippingDetailsFetched`, ignores the details of a previous checkout. */
export const areShippingDetailsLoaded = (state: RootState) =>
  hasCheckoutStarted(state) && areShippingDetailsFetched(state);

/**
 * Checks whether the checkout has no shipping step, because the order contains only gift cards, and the shopper has an
 * address for the bill. Until the checkout has loaded, the data of the basket decides.
 */
export function hasNoShippingStep(state: RootState) {
  const isGiftCardOrder = hasCheckoutStarted(state) && hasGiftCardBillingAddress(state);
  return isGiftCardOrder || (!areShippingDetailsLoaded(state) && canBasketSkipShipping(state));
}

/** Names under which the web shop uses this code. */
export {
  getCheckoutStep as getUserCheckoutState,
  getGiftCardStep as getOnlyGcUserCheckoutState,
  resetCheckoutStep as resetUserCheckoutStateAction,
  updateCheckoutStep as updateUserCheckoutStateAction,
  updateGiftCardStep as updateGcCheckoutStateAction,
};
