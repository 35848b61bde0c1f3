/** What can come up between the payment step and the order, the same in every shop. `/sandbox` lists it. */
import { type Basket, furniture, products } from './baskets';
import { applyGiftCard } from './business/giftCards';
import { placeOrder } from './business/orders';
import { ON_DELIVERY } from './business/payment';
import { bookVan, meanwhile } from './checkouts';
import { GIFT_CARD_PIN } from './giftCards';
import { world } from './world';

const onPayNow = (happens: Parameters<typeof meanwhile>[0]) =>
  meanwhile(happens, 'preparePaymentTransactionRequest');

/** What the shop's own van brings, and can be paid at the door. */
const sofa: Basket['rows'] = (concept) => furniture(concept).slice(0, 1);

const only = (shows: string, payMode: string): Basket => ({
  shows,
  rows: products,
  facts: () => {
    world.payModes = [payMode];
  },
});

export const payments: Readonly<Record<string, Basket>> = {
  'payment-van': { shows: 'Furniture that can be paid at the door (Nesterra and Pemmi)', rows: sofa },
  'payment-nothing-left': {
    shows: 'A gift card pays for everything',
    rows: products,
    facts: (cart) => {
      applyGiftCard(cart, '6003510000004839', GIFT_CARD_PIN);
    },
  },
  'payment-new-card': {
    shows: 'No saved card',
    rows: products,
    facts: ({ owner }) => {
      if (owner) owner.cards = [];
    },
  },
  'payment-only-delivery': only('Payment on delivery only', ON_DELIVERY),
  'payment-only-instalments': only('Instalments only', 'EMI'),
  'payment-only-pay-later': only('Pay later only', 'BNPL'),
  'payment-kept-mode': {
    shows: 'The basket is still set to payment on delivery, from an earlier try',
    rows: products,
    facts: meanwhile((cart) => {
      cart.payMode = ON_DELIVERY;
    }, 'billingDetails'),
  },
  'payment-sold-out': {
    shows: 'A product sells out before PAY NOW',
    rows: products,
    facts: onPayNow(({ entries: [first] }) => {
      if (first) world.soldOut.add(first.code);
    }),
  },
  'payment-slot-gone': {
    shows: 'Somebody else books the delivery day before PAY NOW (Nesterra and Pemmi)',
    rows: sofa,
    facts: onPayNow(bookVan),
  },
  'payment-ordered': {
    shows: 'Another phone orders the basket before PAY NOW',
    rows: products,
    facts: onPayNow(placeOrder),
  },
};
