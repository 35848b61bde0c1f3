/** Tests of requests that get no response for a long time, although the connection stays open. */

import { changeCreditUse } from '@/features/payment/state/deductions';
import { applyGiftCard } from '@/features/payment/state/giftCards';
import { selectPaymentMethodAction } from '@/features/payment/state/paymentMethods';
import { Loader } from '@/services/alerts/loader';
import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { inStockCodes, signInWithBasket } from '../../../../jest/basket';
import { goToPayment } from '../../../../jest/payment';
import { clearOpenedPathAndMessage, getOpenedPathOrMessage } from '../../../../jest/visibleResult';
import { changeDeliveryMode } from '../state/addresses';
import { goToPaymentStep } from '../state/billingRequest';
import { loadCheckoutPage } from '../state/page';
import { CHECKOUT_STEP, updateCheckoutStep } from '../state/steps';

const GIFT_CARD = { cardNumber: '6003510000004821', pin: '123456' };

// Each row gives a part of the request to delay, its time limit in seconds, the action that sends
// it, and the error code to look for afterwards.
test.each([
  ['shippingDetails', 30, loadCheckoutPage(), 'QS-NE-03'],
  ['changeDeliveryMode', 30, changeDeliveryMode({ isClickCollect: true }), ''],
  ['billingDetails', 30, goToPaymentStep(), 'QS-NE-01'],
  ['changePayMode', 30, selectPaymentMethodAction('UPI'), 'QP-NE-01'],
  ['selectWallet', 30, changeCreditUse({ walletSelected: false }), 'QP-NE-09'],
  ['gift-card/apply', 30, applyGiftCard(GIFT_CARD), ''],
])(
  'if the request "%s" gets no response, the loading overlay closes after %i seconds',
  async (match, seconds, action, code) => {
    await resetAppAndSandbox();
    clearOpenedPathAndMessage();
    const app = startApp();
    await goToPayment(app, signInWithBasket([[inStockCodes[0] ?? '', 2]]));
    // The delay is set only after the payment step is open, so it can't hold up the requests that
    // lead there.
    await simulateFault({ match, delayMs: 90_000 });
    jest.useFakeTimers();
    try {
      app.store.dispatch(action);
      // With a limit of 30, this stops at 29 seconds, when the overlay must still be there. The
      // next step reaches 31, long before the 90-second delay is over, so only the time limit can
      // have closed it.
      await jest.advanceTimersByTimeAsync((seconds - 1) * 1000);
      expect(Loader.getLoadingState()).toBe(true);
      await jest.advanceTimersByTimeAsync(2000);
      expect(Loader.getLoadingState()).toBe(false);
      expect(getOpenedPathOrMessage() ?? '').toContain(code);
    } finally {
      // Runs even if an expectation fails, because a later test that awaits a real timer would
      // hang on a fake clock.
      jest.useRealTimers();
    }
  },
);

test('if a request is delayed, later ones wait up to 30 seconds, and only the last is sent', async () => {
  await resetAppAndSandbox();
  const app = startApp();
  await goToPayment(app, signInWithBasket([[inStockCodes[0] ?? '', 2]]));
  await simulateFault({ match: 'billingDetails', delayMs: 90_000 });
  // Leaves out the request that `goToPayment` has already sent.
  const sent = async () => (await getReceivedRequests('billingDetails')).length - 1;
  jest.useFakeTimers();
  try {
    // The visits start at 0, 10 and 20 seconds. The first sends its request at once. The second is
    // cancelled while it waits in the queue, so it never sends one. The third is still waiting at
    // 29 seconds.
    for (const seconds of [10, 10, 9]) {
      app.store.dispatch(updateCheckoutStep(CHECKOUT_STEP.BASKET));
      app.store.dispatch(goToPaymentStep());
      await jest.advanceTimersByTimeAsync(seconds * 1000);
    }
    expect(await sent()).toBe(1);
    // At 30 seconds the queue stops waiting for the first request, so by 31 the third visit has
    // sent its own.
    await jest.advanceTimersByTimeAsync(2000);
    expect(await sent()).toBe(2);
  } finally {
    jest.useRealTimers();
  }
});
