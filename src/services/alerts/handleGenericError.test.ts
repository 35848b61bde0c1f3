import { ApiError } from '../http';
import { AlertManager } from './alertManager';
import { handleApiResponseValidationErrors, handleGenericError } from './handleGenericError';
import { Loader } from './loader';

const USUAL = 'Something went wrong. Please try after sometime.';
const EMPTY_BASKET = 'Your basket is empty. Please add your favourite items and place an order.';
const refused = (body: unknown) =>
  new ApiError({ apiName: 'removeGiftCardApi', status: 400, ok: false, body });
const inWords = refused({ errors: [{ message: 'Voucher cannot be redeemed' }] });
const offline = new TypeError('Network request failed');

const shown = () => AlertManager.getAlertState().currentAlert;

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  AlertManager.hide();
});

test.each([
  ['nothing', {}, USUAL],
  ['an error', { error: offline }, USUAL],
  ['a message', { message: 'Address ID is missing' }, 'Address ID is missing'],
  ['an error hides the message', { error: offline, message: 'Address ID is missing' }, USUAL],
  ['a status code', { message: 'CART.entries.missing', isStatusCode: true, error: offline }, EMPTY_BASKET],
  [
    'a status code without a row',
    { message: 'clickcollect.pos.invalid', isStatusCode: true },
    'Selected store does not exist.',
  ],
  ['an unknown status code', { message: 'constructor', isStatusCode: true }, USUAL],
  [
    "the service's words",
    { error: inWords, message: 'Try later', useApiMessage: true },
    'Voucher cannot be redeemed',
  ],
  ['no words', { error: refused({}), message: 'Try later', useApiMessage: true }, 'Try later'],
  [
    'words of the phone',
    { error: offline, message: 'Try later', useApiMessage: true },
    'Network request failed',
  ],
  ['no words at all', { error: refused('<html>'), useApiMessage: true }, USUAL],
])('%s', (_, options, text) => {
  handleGenericError({ ...options, errorCode: 'QS-VL-38' });
  expect(shown()).toMatchObject({ title: 'Error', message: `${text} (QS-VL-38)` });
});

test('a failure ends the waiting and the grey message of the page that its button leaves', () => {
  Loader.show();
  AlertManager.showDeliveryInfoUpdateNotification();
  handleGenericError({ ctaComponent: 'OK' });
  expect(Loader.getLoadingState()).toBe(false);
  expect(AlertManager.getAlertState().stripVisible).toBe(true);
  handleGenericError({ ctaComponent: 'GO_TO_CART' });
  expect(AlertManager.getAlertState().stripVisible).toBe(false);
});

const SLOT = 'zelvo.slot.notavailable.error.message.shippingdetailsapi';
const LOW_STOCK =
  'A few of your products are out of stock. Please remove them now from your basket and continue.';

test.each([
  [
    'the error of an entry wins',
    {
      globalErrors: [{ statusCode: 'product.outofstock.error.msg' }],
      cartEntryErrors: [{ value: { statusCode: 'product.lowstock.error.msg' } }],
    },
    LOW_STOCK,
  ],
  [
    'an amount comes with its code',
    { globalErrors: [{ statusCode: 'cod_threshold_exceed', params: [5000] }] },
    'You have exceeded COD order limit, it should be below ₹5000 amount',
  ],
  [
    'an amount that is missing goes with its sign',
    { validationErrors: [{ statusCode: 'cod_threshold_exceed' }] },
    'You have exceeded COD order limit, it should be below  amount',
  ],
  [
    'words without a code',
    { globalErrors: [{ errorMessage: 'Closed today' }], validationErrors: null },
    'Closed today',
  ],
  ['a block without errors', { globalErrors: [] }, USUAL],
])('a cart with errors stops the caller: %s', (_, cartValidationResponse, message) => {
  expect(handleApiResponseValidationErrors({ cartValidationResponse }, 'QS-VL-20')).toBe(true);
  expect(shown()).toMatchObject({ message: `${message} (QS-VL-20)`, buttons: [{ text: 'Go to Cart' }] });
});

test('a shopper without a delivery slot is told and goes on; a sound cart says nothing', () => {
  expect(handleApiResponseValidationErrors(undefined)).toBe(false);
  expect(handleApiResponseValidationErrors({ cartValidationResponse: {} })).toBe(false);
  expect(shown()).toBeNull();

  const cartValidationResponse = { cartEntryErrors: [{ value: { statusCode: SLOT } }] };
  expect(handleApiResponseValidationErrors({ cartValidationResponse })).toBe(false);
  expect(shown()).toMatchObject({
    message: expect.stringMatching(/^We're sorry, we're unable to service your Nesterra products/),
    buttons: [{ text: 'OK' }],
  });
});

test('a toast names the amount that came with its code', () => {
  AlertManager.showErrorNotification({ statusCode: 'cod_threshold_exceed', globalErrorParams: [5000] });
  expect(AlertManager.getAlertState().stripData?.message).toContain('below ₹5000');
});
