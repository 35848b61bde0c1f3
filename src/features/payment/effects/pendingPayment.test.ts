import { Linking } from 'react-native';
import { updateCartDataAction } from '@/features/checkout/state/cart';
import { Loader } from '@/services/alerts/loader';
import { fault, freshStart, received, startApp } from '../../../../jest/app';
import { fillBasket } from '../../../../jest/basket';
import { forgetSeen, seen } from '../../../../jest/seen';
import { type PaymentDetails, updatePaymentDetailsStateAction } from '../state/paymentDetails';
import { getPaymentDataReduxState, getShowUpiIntentTimerLoaderData } from '../state/selectors';
import {
  callCreatePendingPaymentTransactionApiAction,
  callPlaceOrderApiAction,
} from '../state/transactionRequest';

const CONFIRMATION = '/in/en/orderConfirmation/77';
const answer = (match: string, body: object, times = 1) => fault({ match, status: 200, body, times });
const placed = (authorizationResult: object) => ({
  order: { code: '77' },
  cartValidationResponse: { authorizationResult },
});

function choose(details: Partial<PaymentDetails>) {
  fillBasket([]);
  const app = startApp();
  app.store.dispatch(
    updateCartDataAction({ code: 'cart-1', totalItems: 1, totalUnitCount: 1, totalPrice: 9 }),
  );
  app.store.dispatch(updatePaymentDetailsStateAction(details));
  return app;
}

beforeEach(async () => {
  await freshStart();
  forgetSeen();
  await answer('/carts/cart-1', { totalItems: 1, totalPrice: { value: 9 } });
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const pass = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);

test('an order that is placed without a payment leads to its confirmation', async () => {
  await answer('/placeorder', placed({ paymentStatus: 'SUCCESS' }));
  choose({ selectedPaymentMethod: 'COD_PAYMENT_MODE' }).store.dispatch(callPlaceOrderApiAction());
  await pass(1);
  expect(seen()).toBe(CONFIRMATION);
});

/** The answers to "Is it paid?", one every five seconds. */
test.each([
  ['paid after a while', ['Pending', 'Success'], CONFIRMATION],
  ['declined', ['Pending', 'Failed'], 'Sorry, your payment attempt has failed.'],
  ['forgotten', Array(200).fill('Pending'), "You've have exceeded the maximum time limit"],
])('an order for a UPI app, %s', async (_, statuses: string[], expected) => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  await answer('/createPendingPaymentTransaction', placed({ intentURIData: 'am=9', orderCode: '77' }));
  for (const status of statuses) await answer('/payment-status/77', { status });
  const { store } = choose({ selectedPaymentMethod: 'UPI', paymentData: { selectedPaymentCode: 'GPay' } });
  store.dispatch(callCreatePendingPaymentTransactionApiAction());
  await pass(1);
  expect(openURL).toHaveBeenCalledWith('gpay://upi/pay?am=9');
  const isAwaited = () => getShowUpiIntentTimerLoaderData(store.getState());
  expect([Loader.getLoadingState(), isAwaited()]).toEqual([false, true]);
  await pass(301);
  expect(isAwaited()).toBe(false);
  expect(seen()).toContain(expected);
  expect((await received('/payment-status')).length).toBe(Math.min(statuses.length, 60));
});

test('a code to be scanned stands there until the order is paid, or the shopper chooses another way', async () => {
  await answer('/createPendingPaymentTransaction', placed({ qrPaymentCode: 'QR' }), 2);
  await answer('/payment-status/77', { status: 'Success' });
  const { store } = choose({ selectedPaymentMethod: 'QR_CODE' });
  store.dispatch(callCreatePendingPaymentTransactionApiAction());
  await pass(1);
  expect(getPaymentDataReduxState(store.getState())).toMatchObject({ qrPaymentCode: 'QR', orderCode: '77' });
  expect(Loader.getLoadingState()).toBe(false);
  await pass(46);
  expect(seen()).toBe(CONFIRMATION);

  store.dispatch(callCreatePendingPaymentTransactionApiAction());
  await pass(1);
  store.dispatch(updatePaymentDetailsStateAction({ selectedPaymentMethod: 'UPI' }));
  await pass(60);
  expect(await received('/payment-status')).toHaveLength(1);
});
