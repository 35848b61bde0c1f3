/** Scenarios for the checkout. Each exists in all shops, and the page `/sandbox` lists them. */
import {
  type BasketScenario,
  createFurnitureEntries,
  createGiftCardEntries,
  createProductEntries,
} from './basketScenarios';
import { createLines } from './business/basket';
import { CITIES, type City, isUnservedPincode, stateOf } from './business/cities';
import { getDateFromToday, getVanDays } from './business/delivery';
import { placeOrder } from './business/orders';
import type { Address } from './shoppers';
import { type Cart, getUniqueTimestamp, type World, world } from './world';

const createAddress = (city: City, index: number): Address => ({
  id: `87961251${String(index).padStart(5, '0')}`,
  firstName: 'Venkatanarasimharajuvaripeta',
  lastName: 'Subramaniam Krishnaswamy',
  cellphone: '+919000000041',
  line1: `Flat ${index + 1}, Tower B, Sri Lakshmi Narasimha Swamy Apartments`,
  line2: 'Behind the Old Clock Tower, Nehru Marg',
  town: city[1],
  region: stateOf(city),
  postalCode: city[0],
  defaultAddress: index === 0,
});

/** Returns a `setUp` function that gives the shopper one address in each city whose pincode passes the test. */
const replaceAddresses =
  (isCityIncluded: (pincode: string) => boolean) =>
  ({ owner }: Cart) => {
    if (owner) owner.addresses = CITIES.filter(([pincode]) => isCityIncluded(pincode)).map(createAddress);
  };
const removeAddresses = replaceAddresses(() => false);

/** Marks the van as fully booked on every day that the shopper could choose. */
export function bookAllVanDays({ entries, pincode }: Cart) {
  for (const { key } of getVanDays(createLines(entries), pincode) ?? []) world.bookedVanDays.add(key);
}

type ScheduledEvent = NonNullable<World['scheduledEvent']>;

/**
 * Returns a `setUp` function that schedules an event, such as a product that sells out. The event happens once, just
 * before the sandbox responds to the shopper's next request of the given kind. So it can surprise a shopper who is
 * already at the checkout.
 */
export const scheduleBefore =
  (run: ScheduledEvent['run'], beforeRequest: ScheduledEvent['beforeRequest'] = 'shippingDetails') =>
  () => {
    world.scheduledEvent = { beforeRequest, run };
  };

export const checkoutScenarios: Readonly<Record<string, BasketScenario>> = {
  'checkout-no-address': {
    description: 'No saved address',
    createEntries: createProductEntries,
    setUp: removeAddresses,
  },
  'checkout-many-addresses': {
    description: 'An address in every city, with long names',
    createEntries: createProductEntries,
    setUp: replaceAddresses((pincode) => !isUnservedPincode(pincode)),
  },
  'checkout-unserved': {
    description: 'The only address is in a city where no shop delivers',
    createEntries: createProductEntries,
    setUp: replaceAddresses(isUnservedPincode),
  },
  'checkout-gift-cards': {
    description: 'Gift cards only, and a saved address',
    createEntries: createGiftCardEntries,
  },
  'checkout-gift-cards-no-address': {
    description: 'Gift cards only, and no saved address',
    createEntries: createGiftCardEntries,
    setUp: removeAddresses,
  },
  'checkout-mixed': {
    description: 'A gift card among products',
    createEntries: (concept) => [...createProductEntries(concept), ...createGiftCardEntries(concept)],
  },
  'checkout-no-store': {
    description: 'Store pickup, but no store offers it',
    createEntries: createProductEntries,
    setUp: () => {
      world.storePickup = 'no store';
    },
  },
  'checkout-no-collection': {
    description: 'Home delivery only',
    createEntries: createProductEntries,
    setUp: () => {
      world.storePickup = 'off';
    },
  },
  'checkout-no-slot': {
    description: 'Furniture, but the delivery van is fully booked (Nesterra and Pemmi)',
    createEntries: createFurnitureEntries,
    setUp: () => {
      for (let days = 0; days < 60; days++) world.bookedVanDays.add(getDateFromToday(days).key);
    },
  },
  'checkout-slot-gone': {
    description: 'The chosen delivery day is booked up in the meantime (Nesterra and Pemmi)',
    createEntries: createFurnitureEntries,
    setUp: scheduleBefore(bookAllVanDays, 'billingDetails'),
  },
  'checkout-sold-out': {
    description: 'A product sells out on the way to the checkout',
    createEntries: createProductEntries,
    setUp: scheduleBefore(({ entries: [first] }) => {
      if (first) world.soldOut.add(first.code);
    }),
  },
  'checkout-emptied': {
    description: 'Another phone empties the basket on the way to the checkout',
    createEntries: createProductEntries,
    setUp: scheduleBefore((cart) => {
      cart.entries = [];
    }),
  },
  'checkout-ordered': {
    description: 'Another phone orders the basket on the way to the checkout',
    createEntries: createProductEntries,
    setUp: scheduleBefore(placeOrder),
  },
  'checkout-signed-out': {
    description: 'The session expires when the checkout opens',
    createEntries: createProductEntries,
    setUp: scheduleBefore(() => {
      world.tokensValidFrom = { access: getUniqueTimestamp(), refresh: getUniqueTimestamp() };
    }),
  },
};
