/**
 * The shopper's current step: 1 is the basket, 2 shipping, 3 payment. 0 and an empty text mean that there is none yet.
 */
import { actionSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

export const DEFAULT_USER_CHECKOUT_STATE = 0;

export const {
  reducer: userCheckoutStateReducer,
  actions: { updateUserCheckoutStateAction, resetUserCheckoutStateAction },
} = actionSlice(DEFAULT_USER_CHECKOUT_STATE as number | '', {
  updateUserCheckoutStateAction: ['CHECKOUT_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
  resetUserCheckoutStateAction: ['CHECKOUT_RESET_USER_CHECKOUT_STATE', () => ''],
});

/** The step for a cart that contains only gift cards, which skips shipping: 1 is the basket, 2 payment. */
export const {
  reducer: gcCheckoutStateReducer,
  actions: { updateGcCheckoutStateAction },
} = actionSlice(DEFAULT_USER_CHECKOUT_STATE as number, {
  updateGcCheckoutStateAction: ['ONLY_GC_CHECKOUT_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
});

export const getUserCheckoutState = (state: RootState) => state.checkout.userCheckoutState || 1;
export const getOnlyGcUserCheckoutState = (state: RootState) => state.checkout.gcCheckoutState || 1;
