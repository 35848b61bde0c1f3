/** Scenarios for the payment step. Each exists in all shops, and the page `/sandbox` lists them. */
import { type BasketScenario, createFurnitureEntries, createParcelEntries } from './basketScenarios';
import { applyGiftCard } from './business/giftCards';
import { placeOrder } from './business/orders';
import { PAY_ON_DELIVERY } from './business/payment';
import { bookAllVanDays, scheduleEvent, sellOutFirstEntry } from './checkoutScenarios';
import { GIFT_CARD_PIN } from './giftCards';
import { sandboxData } from './sandboxData';

/** The request that the app sends when the shopper taps PAY NOW. */
const PAY_NOW_REQUEST = 'preparePaymentTransactionRequest';

/** Creates the entry of a large product in stock. It can be paid for on delivery, unlike furniture made to order. */
const createFurnitureInStock: BasketScenario['createEntries'] = (concept) =>
  createFurnitureEntries(concept).slice(0, 1);

/** Creates a scenario in which the shopper can pay in one way only. */
const createSinglePaymentMethodScenario = (description: string, payMode: string): BasketScenario => ({
  description,
  createEntries: createParcelEntries,
  setUp: () => {
    sandboxData.payModes = [payMode];
  },
});

export const paymentScenarios: Readonly<Record<string, BasketScenario>> = {
  'payment-van': {
    description: 'Furniture that can be paid for on delivery (Nesterra and Pemmi)',
    createEntries: createFurnitureInStock,
  },
  'payment-nothing-left': {
    description: 'A gift card covers the whole amount',
    createEntries: createParcelEntries,
    setUp: (cart) => {
      applyGiftCard(cart, '6003510000004839', GIFT_CARD_PIN);
    },
  },
  'payment-new-card': {
    description: 'No saved card',
    createEntries: createParcelEntries,
    setUp: ({ owner }) => {
      if (owner) owner.cards = [];
    },
  },
  'payment-only-delivery': createSinglePaymentMethodScenario('Payment on delivery only', PAY_ON_DELIVERY),
  'payment-only-instalments': createSinglePaymentMethodScenario('Instalments only', 'EMI'),
  'payment-only-pay-later': createSinglePaymentMethodScenario('Pay later only', 'BNPL'),
  'payment-kept-mode': {
    description: 'Payment on delivery is still selected from an earlier attempt',
    createEntries: createParcelEntries,
    setUp: () =>
      scheduleEvent('billingDetails', (cart) => {
        cart.payMode = PAY_ON_DELIVERY;
      }),
  },
  'payment-sold-out': {
    description: 'A product sells out before PAY NOW',
    createEntries: createParcelEntries,
    setUp: () => scheduleEvent(PAY_NOW_REQUEST, sellOutFirstEntry),
  },
  'payment-slot-gone': {
    description: 'The delivery day is booked up before PAY NOW (Nesterra and Pemmi)',
    createEntries: createFurnitureInStock,
    setUp: () => scheduleEvent(PAY_NOW_REQUEST, bookAllVanDays),
  },
  'payment-ordered': {
    description: 'Another phone orders the basket before PAY NOW',
    createEntries: createParcelEntries,
    setUp: () => scheduleEvent(PAY_NOW_REQUEST, placeOrder),
  },
};
