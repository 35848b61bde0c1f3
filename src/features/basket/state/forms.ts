/** State of the basket page's forms for a pincode, a promo code and a refund voucher. */
import { createSliceWithActions, updateFields } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

interface PinCodeDetails {
  pinCode: string;
  deliveryEstimate: string | number;
  locality: string;
  city: string;
}
const NO_PIN_CODE: PinCodeDetails = { pinCode: '', deliveryEstimate: '', locality: '', city: '' };

/** The last pincode that the shopper has entered and that the shop delivers to. */
export const {
  reducer: basketPinCodeDetailsReducer,
  actions: { fetchPinCodeServiceabilitySuccess, resetPinCodeServiceabilityState },
} = createSliceWithActions(NO_PIN_CODE, {
  fetchPinCodeServiceabilitySuccess: [
    'CHECK_PINCODE_SERVICEABILITY_SUCCESS',
    (details, { pinCode = '', deliveryEstimate = '' }: Partial<PinCodeDetails>) => ({
      ...details,
      pinCode,
      deliveryEstimate,
    }),
  ],
  resetPinCodeServiceabilityState: ['RESET_PINCODE_SERVICEABILITY', () => NO_PIN_CODE],
});

interface PinCodeForm {
  userEnteredPinCode: string;
  /** Whether the pincode has been checked. */
  apiInvoked: boolean;
  apiErrorMessage: string;
}
const EMPTY_PIN_CODE_FORM: PinCodeForm = { userEnteredPinCode: '', apiInvoked: false, apiErrorMessage: '' };

export const {
  reducer: basketUserPinCodeFormReducer,
  actions: { basketUpdateUserPinCodeFormState, basketResetUserPinCodeFormState },
} = createSliceWithActions(EMPTY_PIN_CODE_FORM, {
  basketUpdateUserPinCodeFormState: ['UPDATE_BASKET_PIN_CODE_FORM_STATE', updateFields<PinCodeForm>],
  basketResetUserPinCodeFormState: ['RESET_BASKET_PIN_CODE_FORM_STATE', () => EMPTY_PIN_CODE_FORM],
});

interface PromoVoucherForm {
  selectedCode: string;
  apiInvoked: boolean;
  apiErrorMessage: string;
}
const NO_PROMO_VOUCHER: PromoVoucherForm = { selectedCode: '', apiInvoked: false, apiErrorMessage: '' };

export const {
  reducer: userPromoVoucherForm,
  actions: { updateUserSelectedPromoVoucher, applyPromoVoucherAPIError, resetApplyPromoVoucherReducerState },
} = createSliceWithActions(NO_PROMO_VOUCHER, {
  updateUserSelectedPromoVoucher: [
    'UPDATE_USER_SELECTED_PROMO_VOUCHER',
    (_form, { selectedCode }: { selectedCode: string }) => ({ ...NO_PROMO_VOUCHER, selectedCode }),
  ],
  applyPromoVoucherAPIError: [
    'APPLY_PROMO_VOUCHER_ERROR',
    (_form, error: Omit<PromoVoucherForm, 'apiInvoked'>) => ({ ...error, apiInvoked: true }),
  ],
  resetApplyPromoVoucherReducerState: ['RESET_APPLY_PROMO_VOUCHER_STATE', () => NO_PROMO_VOUCHER],
});
export const getUserPromoVoucherFormData = (state: RootState) => state.basket.userPromoVoucherForm;

interface RefundVoucherForm {
  refundCode: string;
  status: '' | 'loading' | 'success' | 'error';
  message: string;
}
const EMPTY_REFUND_FORM: RefundVoucherForm = { refundCode: '', status: '', message: '' };

export const {
  reducer: basketRefundFormReducer,
  actions: { updateBasketRefundVoucherForm, resetBasketRefundVoucherForm },
} = createSliceWithActions(EMPTY_REFUND_FORM, {
  updateBasketRefundVoucherForm: ['BASKET_UPDATE_REFUND_VOUCHER_FORM', updateFields<RefundVoucherForm>],
  resetBasketRefundVoucherForm: ['BASKET_RESET_REFUND_VOUCHER_FORM', () => EMPTY_REFUND_FORM],
});
export const getRefundVoucherForm = (state: RootState) => state.basket.refundForm;

/** Names under which the web shop uses this code. */
export { getRefundVoucherForm as getRefundFormData };
