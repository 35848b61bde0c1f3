/** What can come up at the checkout, the same in every shop. `/sandbox` lists it. */
import { type Basket, furniture, giftCard, products } from './baskets';
import { linesOf } from './business/basket';
import { dayAhead, vanDays } from './business/delivery';
import { placeOrder } from './business/orders';
import { CITIES, isTooFar, stateOf } from './business/places';
import type { Address } from './shoppers';
import { type Cart, moment, type World, world } from './world';

const addressIn = (city: (typeof CITIES)[number], at: number): Address => ({
  id: `87961251${String(at).padStart(5, '0')}`,
  firstName: 'Venkatanarasimharajuvaripeta',
  lastName: 'Subramaniam Krishnaswamy',
  cellphone: '+919000000041',
  line1: `Flat ${at + 1}, Tower B, Sri Lakshmi Narasimha Swamy Apartments`,
  line2: 'Behind the Old Clock Tower, Nehru Marg',
  town: city[1],
  region: stateOf(city),
  postalCode: city[0],
  defaultAddress: at === 0,
});
const withAddresses =
  (isMeant: (pincode: string) => boolean) =>
  ({ owner }: { owner?: { addresses: Address[] } }) => {
    if (owner) owner.addresses = CITIES.filter(([pincode]) => isMeant(pincode)).map(addressIn);
  };
const noAddress = withAddresses(() => false);

/** Takes every day that the shopper could choose. */
export function bookVan({ entries, pincode }: Cart) {
  for (const { key } of vanDays(linesOf(entries), pincode) ?? []) world.vanBooked.add(key);
}

type Happening = NonNullable<World['meanwhile']>;
export const meanwhile =
  (happens: Happening['happens'], before: Happening['before'] = 'shippingDetails') =>
  () => {
    world.meanwhile = { before, happens };
  };

export const checkouts: Readonly<Record<string, Basket>> = {
  'checkout-no-address': { shows: 'No saved address', rows: products, facts: noAddress },
  'checkout-many-addresses': {
    shows: 'An address in every city, with long names',
    rows: products,
    facts: withAddresses((pincode) => !isTooFar(pincode)),
  },
  'checkout-unserved': {
    shows: 'The only address lies where no shop delivers',
    rows: products,
    facts: withAddresses(isTooFar),
  },
  'checkout-gift-cards': { shows: 'Gift cards only, and a saved address', rows: giftCard },
  'checkout-gift-cards-no-address': {
    shows: 'Gift cards only, and no saved address',
    rows: giftCard,
    facts: noAddress,
  },
  'checkout-mixed': {
    shows: 'A gift card among products',
    rows: (concept) => [...products(concept), ...giftCard(concept)],
  },
  'checkout-no-store': {
    shows: 'No store that keeps orders',
    rows: products,
    facts: () => {
      world.collection = 'no store';
    },
  },
  'checkout-no-collection': {
    shows: 'Home delivery only',
    rows: products,
    facts: () => {
      world.collection = 'off';
    },
  },
  'checkout-no-slot': {
    shows: 'Furniture, but the van is fully booked (Nesterra and Pemmi)',
    rows: furniture,
    facts: () => {
      for (let days = 0; days < 60; days++) world.vanBooked.add(dayAhead(days).key);
    },
  },
  'checkout-slot-gone': {
    shows: 'Somebody else books the chosen delivery day first (Nesterra and Pemmi)',
    rows: furniture,
    facts: meanwhile(bookVan, 'billingDetails'),
  },
  'checkout-sold-out': {
    shows: 'A product sells out on the way to the checkout',
    rows: products,
    facts: meanwhile(({ entries: [first] }) => {
      if (first) world.soldOut.add(first.code);
    }),
  },
  'checkout-emptied': {
    shows: 'Another phone empties the basket on the way to the checkout',
    rows: products,
    facts: meanwhile((cart) => {
      cart.entries = [];
    }),
  },
  'checkout-ordered': {
    shows: 'Another phone orders the basket on the way to the checkout',
    rows: products,
    facts: meanwhile(placeOrder),
  },
  'checkout-signed-out': {
    shows: 'The session ends once the checkout is open',
    rows: products,
    facts: meanwhile(() => {
      world.tokensFrom = { access: moment(), refresh: moment() };
    }),
  },
};
