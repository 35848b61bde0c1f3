/** How the checkout shows what the services have against a cart, by the kind of the failure. */
import type { CheckoutNotice } from './page';

/**
 * `Required` makes the fields left after the `Omit` mandatory, so a row that lacks a setting
 * doesn't compile.
 */
type ErrorComponentRecord = Required<
  Omit<CheckoutNotice, 'notifyType' | 'notifyMessage' | 'statusCode' | 'apiDetails'>
>;
type NoticeBehaviour = Omit<ErrorComponentRecord, 'errorType'>;

/** Nothing goes on until the shopper takes the way that it offers. */
const createBlockingNotice = (ctaComponent: NoticeBehaviour['ctaComponent']): NoticeBehaviour => ({
  componentType: 'TWO_COLUMN',
  ctaComponent,
  blockPaymentsType: '',
  proceedApiResponse: false,
  enablePaymentSection: false,
  enableShippingSection: false,
  autoClose: false,
});
/** A line that needs no answer. */
const createPassingNotice = (
  proceedApiResponse: boolean,
  enablePaymentSection: boolean,
): NoticeBehaviour => ({
  componentType: 'SINGLE_COLUMN',
  ctaComponent: '',
  blockPaymentsType: '',
  proceedApiResponse,
  enablePaymentSection,
  enableShippingSection: true,
  autoClose: true,
});

/**
 * The same look is copied into a new row for each code, so changing a look changes the whole
 * group.
 */
const createRecords = (errorTypes: readonly string[], look: NoticeBehaviour) =>
  errorTypes.map((errorType): ErrorComponentRecord => ({ errorType, ...look }));

const COMMON_ERROR_COMPONENT_TYPES = createRecords(
  [
    'CART_ENTRIES_ERROR',
    'INVALID_CART_ENTRIES_ERROR',
    'CartError',
    'Cart not found.',
    'product.lowstock.error.msg',
    'product.outofstock.error.msg',
  ],
  createBlockingNotice('GO_TO_CART'),
);
/** Each closes one way to pay. */
const AMOUNT_LIMIT_ERRORS = [
  'cod_threshold_exceed',
  'credit_threshold_exceed',
  'debit_threshol_exceed',
  'net_threshold_exceed',
  'wallet_threshold_exceed',
  'tapsure.prepaidExceededThresholdPrice',
];

/**
 * Rows for carts that can't be ordered come first. The lookup takes the first match, so a code
 * listed twice would get the earlier look.
 */
const ERROR_COMPONENT_FOR_SHIPPING_DETAILS_RESPONSE = [
  ...COMMON_ERROR_COMPONENT_TYPES,
  ...createRecords(
    [
      ...AMOUNT_LIMIT_ERRORS,
      'text.cart.empty.payment.options',
      'text.cart.pincode.threshold.exceed',
      'zelvo.slot.notavailable.error.message',
    ],
    createPassingNotice(true, false),
  ),
];
/**
 * The last three codes of the shipping table have no row here, so for billing they get the
 * fallback, with `proceedApiResponse` false instead of true.
 */
const ERROR_COMPONENT_FOR_BILLING_DETAILS_API_RESPONSE = [
  ...COMMON_ERROR_COMPONENT_TYPES,
  ...createRecords(AMOUNT_LIMIT_ERRORS, createPassingNotice(true, true)),
];

/**
 * Codes must match exactly, including case. A missing `errorType` counts as an empty text, which
 * has no row and gets `other`. A match returns the row of the table itself, not a copy, so callers
 * mustn't change it.
 */
const createNoticeLookup =
  (table: readonly ErrorComponentRecord[], other: NoticeBehaviour) =>
  ({ errorType = '' }: CheckoutNotice) =>
    table.find((row) => row.errorType === errorType) ?? { errorType, ...other };

/**
 * An unknown code blocks the checkout here.
 */
export const getErrorComponentTypeAndPriorityDetails = createNoticeLookup(
  ERROR_COMPONENT_FOR_SHIPPING_DETAILS_RESPONSE,
  createBlockingNotice('REFRESH_PAGE'),
);
/**
 * An unknown code gives a line that closes by itself, but payment stays disabled and the response
 * isn't used.
 */
export const getErrorComponentForBillingDetailsAPIResponse = createNoticeLookup(
  ERROR_COMPONENT_FOR_BILLING_DETAILS_API_RESPONSE,
  createPassingNotice(false, false),
);
