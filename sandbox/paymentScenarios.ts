/** What can come up between the payment step and the order, the same in every shop. `/sandbox` lists it. */
import { type BasketScenario, createFurnitureEntries, createProductEntries } from './baskets';
import { applyGiftCard } from './business/giftCards';
import { placeOrder } from './business/orders';
import { ON_DELIVERY } from './business/payment';
import { bookAllVanDays, scheduleBefore } from './checkoutScenarios';
import { GIFT_CARD_PIN } from './giftCards';
import { world } from './world';

const scheduleBeforePayNow = (happens: Parameters<typeof scheduleBefore>[0]) =>
  scheduleBefore(happens, 'preparePaymentTransactionRequest');

/** What the shop's own van brings, and can be paid at the door. */
const createSofaEntry: BasketScenario['createEntries'] = (concept) =>
  createFurnitureEntries(concept).slice(0, 1);

const createSinglePaymentMode = (shows: string, payMode: string): BasketScenario => ({
  description: shows,
  createEntries: createProductEntries,
  setUp: () => {
    world.payModes = [payMode];
  },
});

export const paymentScenarios: Readonly<Record<string, BasketScenario>> = {
  'payment-van': {
    description: 'Furniture that can be paid at the door (Nesterra and Pemmi)',
    createEntries: createSofaEntry,
  },
  'payment-nothing-left': {
    description: 'A gift card pays for everything',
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
  'payment-only-delivery': createSinglePaymentMode('Payment on delivery only', ON_DELIVERY),
  'payment-only-instalments': createSinglePaymentMode('Instalments only', 'EMI'),
  'payment-only-pay-later': createSinglePaymentMode('Pay later only', 'BNPL'),
  'payment-kept-mode': {
    description: 'The basket is still set to payment on delivery, from an earlier try',
    createEntries: createProductEntries,
    setUp: scheduleBefore((cart) => {
      cart.payMode = ON_DELIVERY;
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
    description: 'Somebody else books the delivery day before PAY NOW (Nesterra and Pemmi)',
    createEntries: createSofaEntry,
    setUp: scheduleBeforePayNow(bookAllVanDays),
  },
  'payment-ordered': {
    description: 'Another phone orders the basket before PAY NOW',
    createEntries: createProductEntries,
    setUp: scheduleBeforePayNow(placeOrder),
  },
};
