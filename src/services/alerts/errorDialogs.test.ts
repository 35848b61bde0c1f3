import { ApiError } from '../http';
import { AlertManager } from './alertManager';
import { type CartValidationResponse, showCartProblem, showErrorDialog } from './errorDialogs';
import { Loader } from './loader';

const GENERAL_TEXT = 'Something went wrong. Please try after sometime.';
const EMPTY_BASKET = 'Your basket is empty. Please add your favourite items and place an order.';
const createApiError = (body: unknown) =>
  new ApiError({ apiName: 'removeGiftCardApi', status: 400, ok: false, body });
const errorWithMessage = createApiError({ errors: [{ message: 'Voucher cannot be redeemed' }] });
const connectionError = new TypeError('Network request failed');

const getDialog = () => AlertManager.getAlertState().currentAlert;

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  AlertManager.hide();
});

type ErrorOptions = Parameters<typeof showErrorDialog>[0];
const errors: [situation: string, text: string, options: ErrorOptions][] = [
  ['no details', GENERAL_TEXT, {}],
  ['only an error', GENERAL_TEXT, { error: connectionError }],
  ['only a message', 'Address ID is missing', { message: 'Address ID is missing' }],
  ['an error and a message', GENERAL_TEXT, { error: connectionError, message: 'Address ID is missing' }],
  [
    'a status code',
    EMPTY_BASKET,
    { message: 'CART.entries.missing', isStatusCode: true, error: connectionError },
  ],
  [
    'a status code that only the general texts contain',
    'Selected store does not exist.',
    { message: 'clickcollect.pos.invalid', isStatusCode: true },
  ],
  ['an unknown status code', GENERAL_TEXT, { message: 'constructor', isStatusCode: true }],
  [
    'an error with a message of the backend',
    'Voucher cannot be redeemed',
    { error: errorWithMessage, message: 'Try later', useApiMessage: true },
  ],
  [
    'an error without a message of the backend',
    'Try later',
    { error: createApiError({}), message: 'Try later', useApiMessage: true },
  ],
  [
    'a lost connection',
    'Network request failed',
    { error: connectionError, message: 'Try later', useApiMessage: true },
  ],
  [
    'an error response that is a web page',
    GENERAL_TEXT,
    { error: createApiError('<html>'), useApiMessage: true },
  ],
];

test.each(errors)('for %s, the error dialog shows "%s" and the error code', (_, text, options) => {
  showErrorDialog({ ...options, errorCode: 'QS-VL-38' });
  expect(getDialog()).toMatchObject({ title: 'Error', message: `${text} (QS-VL-38)` });
});

test('an error hides the loading overlay, and a grey toast if the button opens another page', () => {
  Loader.show();
  AlertManager.showDeliveryInfoUpdateNotification();
  showErrorDialog({ ctaComponent: 'OK' });
  expect(Loader.getLoadingState()).toBe(false);
  expect(AlertManager.getAlertState().stripVisible).toBe(true);
  showErrorDialog({ ctaComponent: 'GO_TO_CART' });
  expect(AlertManager.getAlertState().stripVisible).toBe(false);
});

const SLOT = 'zelvo.slot.notavailable.error.message.shippingdetailsapi';
const LOW_STOCK =
  'A few of your products are out of stock. Please remove them now from your basket and continue.';

const cartProblems: [rule: string, problems: CartValidationResponse, message: string][] = [
  [
    'a problem of a cart entry is shown before others',
    {
      globalErrors: [{ statusCode: 'product.outofstock.error.msg' }],
      cartEntryErrors: [{ value: { statusCode: 'product.lowstock.error.msg' } }],
    },
    LOW_STOCK,
  ],
  [
    'an amount is inserted into the text',
    { globalErrors: [{ statusCode: 'cod_threshold_exceed', params: [5000] }] },
    'You have exceeded COD order limit, it should be below ₹5000 amount',
  ],
  [
    'a missing amount is removed with its currency sign',
    { validationErrors: [{ statusCode: 'cod_threshold_exceed' }] },
    'You have exceeded COD order limit, it should be below  amount',
  ],
  [
    'a problem without a status code shows its own text',
    { globalErrors: [{ errorMessage: 'Closed today' }], validationErrors: null },
    'Closed today',
  ],
  ['an empty list of problems shows a general text', { globalErrors: [] }, GENERAL_TEXT],
];

test.each(cartProblems)(
  'if the cart has a problem, the shopper sees a dialog, and the caller must stop: %s',
  (_, cartValidationResponse, message) => {
    expect(showCartProblem({ cartValidationResponse }, 'QS-VL-20')).toBe(true);
    expect(getDialog()).toMatchObject({
      message: `${message} (QS-VL-20)`,
      buttons: [{ text: 'Go to Cart' }],
    });
  },
);

test('a valid cart shows no dialog, and lets the checkout continue', () => {
  expect(showCartProblem(undefined)).toBe(false);
  expect(showCartProblem({ cartValidationResponse: {} })).toBe(false);
  expect(getDialog()).toBeNull();
});

test('an unavailable delivery slot shows a dialog, but lets the checkout continue', () => {
  const cartValidationResponse = { cartEntryErrors: [{ value: { statusCode: SLOT } }] };
  expect(showCartProblem({ cartValidationResponse })).toBe(false);
  expect(getDialog()).toMatchObject({
    message: expect.stringMatching(/^We're sorry, we're unable to service your Nesterra products/),
    buttons: [{ text: 'OK' }],
  });
});

test('a toast shows the amount that came with its status code', () => {
  AlertManager.showErrorNotification({ statusCode: 'cod_threshold_exceed', globalErrorParams: [5000] });
  expect(AlertManager.getAlertState().stripData?.message).toContain('below ₹5000');
});
