import { PAYMENT_DETAILS_INITIAL_REDUX_STATE } from '@/features/payment/state/paymentDetails';
import { createFlagSlice, createSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import { combineSlices } from '@/services/slices/slice';
import {
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE,
  VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS,
} from './actionTypes';

export const SELF_CHECKOUT_STEP = { BASKET: 1, PAYMENT: 2 } as const;

/** The shopper's current step in the self-checkout. Before the first step, the state is 0. */
export const {
  reducer: selfCheckoutUserStateReducer,
  actions: { instoreUpdateUserCheckoutStateAction: setSelfCheckoutStep },
} = createSliceWithActions(0 as number, {
  instoreUpdateUserCheckoutStateAction: ['INSTORE_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
});

/** Nothing changes this state, because payments in a store use the same state as online payments. */
export const selfCheckoutPaymentReducer = combineSlices({
  paymentDetails: createSlice(PAYMENT_DETAILS_INITIAL_REDUX_STATE, {}),
  showPaymentPageShimmer: createFlagSlice(
    'SELF_CHECKOUT_SHOW_PAYMENT_PAGE_SHIMMER',
    'SELF_CHECKOUT_HIDE_PAYMENT_PAGE_SHIMMER',
  ),
});

/** The cart from the response with the billing details. */
export const {
  reducer: instoreCartDataFromBillingDetailsReducer,
  actions: { saveInstoreCartFromBillingDetailsResponse },
} = createSliceWithActions({ data: {} } as object, {
  saveInstoreCartFromBillingDetailsResponse: [
    'SAVE_INSTORE_CART_FROM_BILLING_DETAILS_RESPONSE',
    (_last, cart: object) => cart,
  ],
});

interface DetaggingState {
  error: boolean | null;
  data: object;
}
const setDetaggingData = (_state: DetaggingState, data: object): DetaggingState => ({ error: false, data });

export const verifyDetaggingApprovalStatusReducer = createSlice<DetaggingState>(
  { error: null, data: {} },
  {
    [VERIFY_DETAGGING_APPROVAL_STATUS]: setDetaggingData,
    [POLL_VERIFY_DETAGGING_APPROVAL_STATUS]: setDetaggingData,
    [VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS]: setDetaggingData,
    [VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE]: () => ({ error: true, data: {} }),
  },
);

/** Names under which the web shop uses this code. */
export { setSelfCheckoutStep as instoreUpdateUserCheckoutStateAction };
