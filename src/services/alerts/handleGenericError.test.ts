/*
 * Checks which text, button and side effects an error leads to, by reading the state of
 * `AlertManager` and `Loader` after each call instead of rendering a dialog. Both keep their state
 * between tests, so the dialog is hidden before each one. The first half passes options straight
 * to `handleGenericError`; the second half passes cart responses, whose first problem is turned
 * into such options. Importing `handleGenericError` also registers the lookup of status texts, on
 * which the toast in the last test depends.
 */
import { ApiError } from '../http';
import { AlertManager } from './alertManager';
import { handleApiResponseValidationErrors, handleGenericError } from './handleGenericError';
import { Loader } from './loader';

/**
 * Repeats `errorTexts.en.long` literally, so changing that text makes these tests fail.
 */
const GENERAL_TEXT = 'Something went wrong. Please try after sometime.';
/**
 * `errorTexts` has neither this text nor a key spelt `CART.entries.missing`, so the text must come
 * from `getApiErrorDetails`.
 */
const EMPTY_BASKET = 'Your basket is empty. Please add your favourite items and place an order.';
/**
 * Only the body matters for the dialog text: the message is read from `body.errors[0].message`,
 * not from the error itself.
 */
const createApiError = (body: unknown) =>
  new ApiError({ apiName: 'removeGiftCardApi', status: 400, ok: false, body });
const errorWithMessage = createApiError({ errors: [{ message: 'Voucher cannot be redeemed' }] });
/**
 * Not an `ApiError`, and its message has no "{", so `useApiMessage` may show the message itself.
 */
const connectionError = new TypeError('Network request failed');

/**
 * Reads the state at the moment of the call, so call it after the handler. It's null while there
 * is no dialog.
 */
const getDialog = () => AlertManager.getAlertState().currentAlert;

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  AlertManager.hide();
});

// The rows follow the order of the decisions in `getDialogText`: a status code wins even over an
// error, then `useApiMessage` tries the backend's message, and a plain message is only used
// without an error. In the last row the body is a string, so it has no `errors`, and without a
// `message` the general text remains.
test.each([
  ['no details', {}, GENERAL_TEXT],
  ['only an error', { error: connectionError }, GENERAL_TEXT],
  ['only a message', { message: 'Address ID is missing' }, 'Address ID is missing'],
  ['an error and a message', { error: connectionError, message: 'Address ID is missing' }, GENERAL_TEXT],
  [
    'a status code',
    { message: 'CART.entries.missing', isStatusCode: true, error: connectionError },
    EMPTY_BASKET,
  ],
  [
    'a status code that only the general texts contain',
    { message: 'clickcollect.pos.invalid', isStatusCode: true },
    'Selected store does not exist.',
  ],
  ['an unknown status code', { message: 'constructor', isStatusCode: true }, GENERAL_TEXT],
  [
    'an error with a message of the backend',
    { error: errorWithMessage, message: 'Try later', useApiMessage: true },
    'Voucher cannot be redeemed',
  ],
  [
    'an error without a message of the backend',
    { error: createApiError({}), message: 'Try later', useApiMessage: true },
    'Try later',
  ],
  [
    'a lost connection',
    { error: connectionError, message: 'Try later', useApiMessage: true },
    'Network request failed',
  ],
  [
    'an error response that is a web page',
    { error: createApiError('<html>'), useApiMessage: true },
    GENERAL_TEXT,
  ],
])('the dialog for %s shows the right text with the error code', (_, options, text) => {
  // No row sets `ctaComponent`, so the default button applies. The code is passed separately and
  // is appended in parentheses only by the time the dialog is stored.
  handleGenericError({ ...options, errorCode: 'QS-VL-38' });
  expect(getDialog()).toMatchObject({ title: 'Error', message: `${text} (QS-VL-38)` });
});

test('an error hides the loading overlay, and a grey toast if the shopper must leave the page', () => {
  // The overlay and the toast must both be visible first, otherwise the values of false below
  // would prove nothing.
  Loader.show();
  AlertManager.showDeliveryInfoUpdateNotification();
  // `OK` keeps the shopper on the page, so the toast isn't dismissed. The next call needs it to be
  // still there.
  handleGenericError({ ctaComponent: 'OK' });
  expect(Loader.getLoadingState()).toBe(false);
  expect(AlertManager.getAlertState().stripVisible).toBe(true);
  handleGenericError({ ctaComponent: 'GO_TO_CART' });
  expect(AlertManager.getAlertState().stripVisible).toBe(false);
});

/**
 * Must equal `SLOT_UNAVAILABLE`, which `handleGenericError.ts` doesn't export.
 */
const SLOT = 'zelvo.slot.notavailable.error.message.shippingdetailsapi';
/**
 * Differs from the text for the same status code in `errorTexts`, which shows that
 * `getApiErrorDetails` is asked first.
 */
const LOW_STOCK =
  'A few of your products are out of stock. Please remove them now from your basket and continue.';

// Entry problems come before validation errors, and those before global errors. The last row has
// an empty list, but the response still has a key, so it counts as a problem: no text is found,
// and the general one appears.
test.each([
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
])('problems in the cart stop the caller: %s', (_, cartValidationResponse, message) => {
  expect(handleApiResponseValidationErrors({ cartValidationResponse }, 'QS-VL-20')).toBe(true);
  expect(getDialog()).toMatchObject({ message: `${message} (QS-VL-20)`, buttons: [{ text: 'Go to Cart' }] });
});

test("a valid cart shows no message, and a missing delivery slot doesn't stop the caller", () => {
  expect(handleApiResponseValidationErrors(undefined)).toBe(false);
  expect(handleApiResponseValidationErrors({ cartValidationResponse: {} })).toBe(false);
  // Still null because a response without any keys returns before `handleGenericError` is called.
  expect(getDialog()).toBeNull();

  const cartValidationResponse = { cartEntryErrors: [{ value: { statusCode: SLOT } }] };
  // False doesn't mean that nothing was shown: a dialog appears here too, but its `OK` button lets
  // the shopper continue.
  expect(handleApiResponseValidationErrors({ cartValidationResponse })).toBe(false);
  expect(getDialog()).toMatchObject({
    message: expect.stringMatching(/^We're sorry, we're unable to service your Nesterra products/),
    buttons: [{ text: 'OK' }],
  });
});

test('a toast shows the amount that came with its status code', () => {
  // No `message` is given, so the text can only come from the registered lookup, which receives
  // the 5000 as its first parameter.
  AlertManager.showErrorNotification({ statusCode: 'cod_threshold_exceed', globalErrorParams: [5000] });
  expect(AlertManager.getAlertState().stripData?.message).toContain('below ₹5000');
});
