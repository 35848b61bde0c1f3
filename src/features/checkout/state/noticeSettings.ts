/**
 * Decides how the checkout shows an error that the backend has found in the cart, and whether the shopper can go on.
 */
import type { CheckoutNotice } from './page';

type ErrorComponentRecord = Required<
  Omit<CheckoutNotice, 'notifyType' | 'notifyMessage' | 'statusCode' | 'apiDetails'>
>;
type NoticeSettings = Omit<ErrorComponentRecord, 'errorType'>;

/** Each message must have this field, which is always empty. */
const NO_BLOCKED_PAYMENTS = { blockPaymentsType: '' };

/** Creates the settings of a message that stops the checkout until the shopper taps its button. */
const createBlockingNoticeSettings = (ctaComponent: NoticeSettings['ctaComponent']): NoticeSettings => ({
  componentType: 'TWO_COLUMN',
  ctaComponent,
  ...NO_BLOCKED_PAYMENTS,
  proceedApiResponse: false,
  enablePaymentSection: false,
  enableShippingSection: false,
  autoClose: false,
});

/** Creates the settings of a message that closes by itself. */
const createAutoClosingNoticeSettings = ({
  canUseResponse,
  canPay,
}: {
  canUseResponse: boolean;
  canPay: boolean;
}): NoticeSettings => ({
  componentType: 'SINGLE_COLUMN',
  ctaComponent: '',
  ...NO_BLOCKED_PAYMENTS,
  proceedApiResponse: canUseResponse,
  enablePaymentSection: canPay,
  enableShippingSection: true,
  autoClose: true,
});

const createErrorRecords = (errorTypes: readonly string[], settings: NoticeSettings) =>
  errorTypes.map((errorType): ErrorComponentRecord => ({ errorType, ...settings }));

const COMMON_ERROR_COMPONENT_TYPES = createErrorRecords(
  [
    'CART_ENTRIES_ERROR',
    'INVALID_CART_ENTRIES_ERROR',
    'CartError',
    'Cart not found.',
    'product.lowstock.error.msg',
    'product.outofstock.error.msg',
  ],
  createBlockingNoticeSettings('GO_TO_CART'),
);
/** Errors for a total above the limit of one payment method. The shopper can still use the others. */
const AMOUNT_LIMIT_ERRORS = [
  'cod_threshold_exceed',
  'credit_threshold_exceed',
  'debit_threshol_exceed',
  'net_threshold_exceed',
  'wallet_threshold_exceed',
  'tapsure.prepaidExceededThresholdPrice',
];

const ERROR_COMPONENT_FOR_SHIPPING_DETAILS_RESPONSE = [
  ...COMMON_ERROR_COMPONENT_TYPES,
  ...createErrorRecords(
    [
      ...AMOUNT_LIMIT_ERRORS,
      'text.cart.empty.payment.options',
      'text.cart.pincode.threshold.exceed',
      'zelvo.slot.notavailable.error.message',
    ],
    createAutoClosingNoticeSettings({ canUseResponse: true, canPay: false }),
  ),
];
const ERROR_COMPONENT_FOR_BILLING_DETAILS_API_RESPONSE = [
  ...COMMON_ERROR_COMPONENT_TYPES,
  ...createErrorRecords(
    AMOUNT_LIMIT_ERRORS,
    createAutoClosingNoticeSettings({ canUseResponse: true, canPay: true }),
  ),
];

/** Creates a function that returns the settings for the error type of a message, or the `fallback` if there are none. */
const createSettingsLookup =
  (records: readonly ErrorComponentRecord[], fallback: NoticeSettings) =>
  ({ errorType = '' }: CheckoutNotice): ErrorComponentRecord =>
    records.find((record) => record.errorType === errorType) ?? { errorType, ...fallback };

export const getShippingNoticeSettings = createSettingsLookup(
  ERROR_COMPONENT_FOR_SHIPPING_DETAILS_RESPONSE,
  createBlockingNoticeSettings('REFRESH_PAGE'),
);
export const getBillingNoticeSettings = createSettingsLookup(
  ERROR_COMPONENT_FOR_BILLING_DETAILS_API_RESPONSE,
  createAutoClosingNoticeSettings({ canUseResponse: false, canPay: false }),
);

/** Names under which the web shop uses this code. */
export {
  getBillingNoticeSettings as getErrorComponentForBillingDetailsAPIResponse,
  getShippingNoticeSettings as getErrorComponentTypeAndPriorityDetails,
};
