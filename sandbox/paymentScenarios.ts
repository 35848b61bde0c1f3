/** Scenarios for the payment step. Each exists in all shops, and the page `/sandbox` lists them. */
import { type BasketScenario, createFurnitureEntries, createProductEntries } from './basketScenarios';
import { applyGiftCard } from './business/giftCards';
import { placeOrder } from './business/orders';
import { PAY_ON_DELIVERY } from './business/payment';
import { bookAllVanDays, scheduleBefore } from './checkoutScenarios';
import { GIFT_CARD_PIN } from './giftCards';
import { world } from './world';

/** Schedules an event for the moment when the shopper taps PAY NOW. */
const scheduleBeforePayNow = (run: Parameters<typeof scheduleBefore>[0]) =>
  scheduleBefore(run, 'preparePaymentTransactionRequest');

/** Creates a cart entry with a sofa. The shop's own van delivers it, and the shopper can pay on delivery. */
const createSofaEntry: BasketScenario['createEntries'] = (concept) =>
  createFurnitureEntries(concept).slice(0, 1);

const createSingleModeScenario = (description: string, payMode: string): BasketScenario => ({
  description,
  createEntries: createProductEntries,
  setUp: () => {
    world.payModes = [payMode];
  },
});

export const paymentScenarios: Readonly<Record<string, BasketScenario>> = {
  'payment-van': {
    description: 'Furniture that can be paid for on delivery (Nesterra and Pemmi)',
    createEntries: createSofaEntry,
  },
  'payment-nothing-left': {
    description: 'A gift card covers the whole amount',
    createEntries: createProductEntries,
    setUp: (cart) => {
      applyGiftCard(cart, '6003510000004839', GIFT_CARD_PIN);
    },
  },
  'payment-new-card': {
    description: 'No saved card',
    createEntries: createProductEntries,
    setUp: ({ owner }) => {
      if (owner) owner.cards = [];
    },
  },
  'payment-only-delivery': createSingleModeScenario('Payment on delivery only', PAY_ON_DELIVERY),
  'payment-only-instalments': createSingleModeScenario('Instalments only', 'EMI'),
  'payment-only-pay-later': createSingleModeScenario('Pay later only', 'BNPL'),
  'payment-kept-mode': {
    description: 'Payment on delivery is still selected from an earlier attempt',
    createEntries: createProductEntries,
    setUp: scheduleBefore((cart) => {
      cart.payMode = PAY_ON_DELIVERY;
    }, 'billingDetails'),
  },
  'payment-sold-out': {
    description: 'A product sells out before PAY NOW',
    createEntries: createProductEntries,
    setUp: scheduleBeforePayNow(({ entries: [first] }) => {
      if (first) world.soldOut.add(first.code);
    }),
  },
  'payment-slot-gone': {
    description: 'The delivery day is booked up before PAY NOW (Nesterra and Pemmi)',
    createEntries: createSofaEntry,
    setUp: scheduleBeforePayNow(bookAllVanDays),
  },
  'payment-ordered': {
    description: 'Another phone orders the basket before PAY NOW',
    createEntries: createProductEntries,
    setUp: scheduleBeforePayNow(placeOrder),
  },
};
