/** How the checkout shows what the services have against a cart, by the kind of the failure. */
import type { CheckoutNotice } from './page';

type ErrorComponentRecord = Required<
  Omit<CheckoutNotice, 'notifyType' | 'notifyMessage' | 'statusCode' | 'apiDetails'>
>;
type Look = Omit<ErrorComponentRecord, 'errorType'>;

/** Nothing goes on until the shopper takes the way that it offers. */
const blocking = (ctaComponent: Look['ctaComponent']): Look => ({
  componentType: 'TWO_COLUMN',
  ctaComponent,
  blockPaymentsType: '',
  proceedApiResponse: false,
  enablePaymentSection: false,
  enableShippingSection: false,
  autoClose: false,
});
/** A line that needs no answer. */
const passing = (proceedApiResponse: boolean, enablePaymentSection: boolean): Look => ({
  componentType: 'SINGLE_COLUMN',
  ctaComponent: '',
  blockPaymentsType: '',
  proceedApiResponse,
  enablePaymentSection,
  enableShippingSection: true,
  autoClose: true,
});

const rows = (errorTypes: readonly string[], look: Look) =>
  errorTypes.map((errorType): ErrorComponentRecord => ({ errorType, ...look }));

const COMMON_ERROR_COMPONENT_TYPES = rows(
  [
    'CART_ENTRIES_ERROR',
    'INVALID_CART_ENTRIES_ERROR',
    'CartError',
    'Cart not found.',
    'product.lowstock.error.msg',
    'product.outofstock.error.msg',
  ],
  blocking('GO_TO_CART'),
);
/** Each closes one way to pay. */
const LIMITS = [
  'cod_threshold_exceed',
  'credit_threshold_exceed',
  'debit_threshol_exceed',
  'net_threshold_exceed',
  'wallet_threshold_exceed',
  'tapsure.prepaidExceededThresholdPrice',
];

const ERROR_COMPONENT_FOR_SHIPPING_DETAILS_RESPONSE = [
  ...COMMON_ERROR_COMPONENT_TYPES,
  ...rows(
    [
      ...LIMITS,
      'text.cart.empty.payment.options',
      'text.cart.pincode.threshold.exceed',
      'zelvo.slot.notavailable.error.message',
    ],
    passing(true, false),
  ),
];
const ERROR_COMPONENT_FOR_BILLING_DETAILS_API_RESPONSE = [
  ...COMMON_ERROR_COMPONENT_TYPES,
  ...rows(LIMITS, passing(true, true)),
];

const lookIn =
  (table: readonly ErrorComponentRecord[], other: Look) =>
  ({ errorType = '' }: CheckoutNotice) =>
    table.find((row) => row.errorType === errorType) ?? { errorType, ...other };

export const getErrorComponentTypeAndPriorityDetails = lookIn(
  ERROR_COMPONENT_FOR_SHIPPING_DETAILS_RESPONSE,
  blocking('REFRESH_PAGE'),
);
export const getErrorComponentForBillingDetailsAPIResponse = lookIn(
  ERROR_COMPONENT_FOR_BILLING_DETAILS_API_RESPONSE,
  passing(false, false),
);
