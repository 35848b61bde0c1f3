/** What can come up between PAY NOW and the order, the same in every shop. `/sandbox` lists it. */
import { type Basket, furniture, products } from './baskets';
import { placeOrder } from './business/orders';
import { meanwhile } from './checkouts';
import { world } from './world';

const onPayNow = (happens: Parameters<typeof meanwhile>[0]) =>
  meanwhile(happens, 'preparePaymentTransactionRequest');

export const payments: Readonly<Record<string, Basket>> = {
  'payment-van': {
    shows: 'Furniture that can be paid at the door (Nesterra and Pemmi)',
    rows: (concept) => furniture(concept).slice(0, 1),
  },
  'payment-nothing-left': {
    shows: 'A gift card pays for everything',
    rows: products,
    facts: (cart) => {
      cart.paidWith = { giftCards: 50_000 };
    },
  },
  'payment-sold-out': {
    shows: 'A product sells out before PAY NOW',
    rows: products,
    facts: onPayNow(({ entries: [first] }) => {
      if (first) world.soldOut.add(first.code);
    }),
  },
  'payment-ordered': {
    shows: 'Another phone orders the basket before PAY NOW',
    rows: products,
    facts: onPayNow(placeOrder),
  },
};
