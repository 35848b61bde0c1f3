import { PAYMENT_DETAILS_INITIAL_REDUX_STATE } from '@/features/payment/state/paymentDetails';
import { createFlagSlice, createSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import { combineSlices } from '@/services/slices/slice';
import {
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE,
  VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS,
} from './actionTypes';

/** Current step of the self-checkout: 1 is the basket, 2 is the payment. */
export const {
  reducer: selfCheckoutUserStateReducer,
  actions: { instoreUpdateUserCheckoutStateAction },
} = createSliceWithActions(0 as number, {
  instoreUpdateUserCheckoutStateAction: ['INSTORE_UPDATE_USER_CHECKOUT_STATE', (_step, step: number) => step],
});

/** Keeps its initial values, because the payment uses the checkout's own slice. */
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
const storeDetaggingData = (_state: DetaggingState, data: object): DetaggingState => ({ error: false, data });

export const verifyDetaggingApprovalStatusReducer = createSlice<DetaggingState>(
  { error: null, data: {} },
  {
    [VERIFY_DETAGGING_APPROVAL_STATUS]: storeDetaggingData,
    [POLL_VERIFY_DETAGGING_APPROVAL_STATUS]: storeDetaggingData,
    [VERIFY_DETAGGING_APPROVAL_STATUS_SUCCESS]: storeDetaggingData,
    [VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE]: () => ({ error: true, data: {} }),
  },
);
