import { Linking } from 'react-native';
import { updateCartDataAction } from '@/features/checkout/state/cart';
import { Loader } from '@/services/alerts/loader';
import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { signInWithBasket } from '../../../../jest/basket';
import { clearOpenedPathAndMessage, getOpenedPathOrMessage } from '../../../../jest/visibleResult';
import { type PaymentDetails, updatePaymentDetailsStateAction } from '../state/paymentDetails';
import { getPaymentData, isUpiAppPaymentPending } from '../state/selectors';
import { createPendingOrderAction, placeOrderAction } from '../state/transactionRequest';

const CONFIRMATION = '/in/en/orderConfirmation/77';
const respond = (match: string, body: object, times = 1) =>
  simulateFault({ match, status: 200, body, times });
const createResponse = (authorizationResult: object) => ({
  order: { code: '77' },
  cartValidationResponse: { authorizationResult },
});

function openPayment(details: Partial<PaymentDetails>) {
  signInWithBasket([]);
  const app = startApp();
  app.store.dispatch(
    updateCartDataAction({ code: 'cart-1', totalItems: 1, totalUnitCount: 1, totalPrice: 9 }),
  );
  app.store.dispatch(updatePaymentDetailsStateAction(details));
  return app;
}

beforeEach(async () => {
  await resetAppAndSandbox();
  clearOpenedPathAndMessage();
  await respond('/carts/cart-1', { totalItems: 1, totalPrice: { value: 9 } });
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const passSeconds = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);

test('an order that needs no payment opens its confirmation', async () => {
  await respond('/placeorder', createResponse({ paymentStatus: 'SUCCESS' }));
  openPayment({ selectedPaymentMethod: 'COD_PAYMENT_MODE' }).store.dispatch(placeOrderAction());
  await passSeconds(1);
  expect(getOpenedPathOrMessage()).toBe(CONFIRMATION);
});

/** The second column contains the payment's status in successive responses. The app requests it every five seconds. */
test.each([
  ['opens its confirmation once it is paid', ['Pending', 'Success'], CONFIRMATION],
  [
    'shows an error if the payment is declined',
    ['Pending', 'Failed'],
    'Sorry, your payment attempt has failed.',
  ],
  [
    "shows an error if the shopper doesn't pay within the time limit",
    Array(200).fill('Pending'),
    "You've have exceeded the maximum time limit",
  ],
])('an order that is paid with a UPI app %s', async (_, statuses: string[], expected) => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  await respond(
    '/createPendingPaymentTransaction',
    createResponse({ intentURIData: 'am=9', orderCode: '77' }),
  );
  for (const status of statuses) await respond('/payment-status/77', { status });
  const { store } = openPayment({
    selectedPaymentMethod: 'UPI',
    paymentData: { selectedPaymentCode: 'GPay' },
  });
  store.dispatch(createPendingOrderAction());
  await passSeconds(1);
  expect(openURL).toHaveBeenCalledWith('gpay://upi/pay?am=9');
  const isPaymentPending = () => isUpiAppPaymentPending(store.getState());
  expect([Loader.getLoadingState(), isPaymentPending()]).toEqual([false, true]);
  await passSeconds(301);
  expect(isPaymentPending()).toBe(false);
  expect(getOpenedPathOrMessage()).toContain(expected);
  expect((await getReceivedRequests('/payment-status')).length).toBe(Math.min(statuses.length, 60));
});

test('a QR code is shown until the order is paid or another payment method is selected', async () => {
  await respond('/createPendingPaymentTransaction', createResponse({ qrPaymentCode: 'QR' }), 2);
  await respond('/payment-status/77', { status: 'Success' });
  const { store } = openPayment({ selectedPaymentMethod: 'QR_CODE' });
  store.dispatch(createPendingOrderAction());
  await passSeconds(1);
  expect(getPaymentData(store.getState())).toMatchObject({ qrPaymentCode: 'QR', orderCode: '77' });
  expect(Loader.getLoadingState()).toBe(false);
  await passSeconds(46);
  expect(getOpenedPathOrMessage()).toBe(CONFIRMATION);

  store.dispatch(createPendingOrderAction());
  await passSeconds(1);
  store.dispatch(updatePaymentDetailsStateAction({ selectedPaymentMethod: 'UPI' }));
  await passSeconds(60);
  expect(await getReceivedRequests('/payment-status')).toHaveLength(1);
});
