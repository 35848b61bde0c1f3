/** Scenarios for the checkout. Each exists in all shops, and the page `/sandbox` lists them. */
import {
  type BasketScenario,
  createFurnitureEntries,
  createGiftCardEntries,
  createParcelEntries,
} from './basketScenarios';
import { createLines } from './business/basket';
import { CITIES, type City, getIndianState, isUnservedPincode } from './business/cities';
import { createVanDay, getAvailableVanDays } from './business/delivery';
import { placeOrder } from './business/orders';
import { type Cart, getUniqueTimestamp, type SandboxData, sandboxData } from './sandboxData';
import type { Address } from './shoppers';

const servedCities = CITIES.filter(([pincode]) => !isUnservedPincode(pincode));
const unservedCities = CITIES.filter(([pincode]) => isUnservedPincode(pincode));

/** Creates an address with a very long name and long lines, which the app must fit on the screen. */
function createLongAddress(city: City, index: number): Address {
  const [postalCode, town] = city;
  return {
    id: `87961251${String(index).padStart(5, '0')}`,
    firstName: 'Venkatanarasimharajuvaripeta',
    lastName: 'Subramaniam Krishnaswamy',
    cellphone: '+919000000041',
    line1: `Flat ${index + 1}, Tower B, Sri Lakshmi Narasimha Swamy Apartments`,
    line2: 'Behind the Old Clock Tower, Nehru Marg',
    town,
    region: getIndianState(city),
    postalCode,
    defaultAddress: index === 0,
  };
}

/** Replaces the shopper's saved addresses with one in each of the cities. */
function replaceAddresses({ owner }: Cart, cities: readonly City[]) {
  if (owner) owner.addresses = cities.map(createLongAddress);
}

export function sellOutFirstEntry({ entries: [firstEntry] }: Cart) {
  if (firstEntry) sandboxData.soldOut.add(firstEntry.code);
}

/** Marks the van as fully booked on every day that the shopper could choose. */
export function bookAllVanDays({ entries, pincode }: Cart) {
  for (const { dateInRequest } of getAvailableVanDays(createLines(entries), pincode) ?? [])
    sandboxData.bookedVanDays.add(dateInRequest);
}

type ScheduledEvent = NonNullable<SandboxData['scheduledEvent']>;

/**
 * Schedules an event, such as a product that sells out, for a shopper who is already at the checkout. The event happens
 * once, just before the sandbox responds to the app's next request of the given kind.
 */
export function scheduleEvent(beforeRequest: ScheduledEvent['beforeRequest'], run: ScheduledEvent['run']) {
  sandboxData.scheduledEvent = { beforeRequest, run };
}

export const checkoutScenarios: Readonly<Record<string, BasketScenario>> = {
  'checkout-no-address': {
    description: 'No saved address',
    createEntries: createParcelEntries,
    setUp: (cart) => replaceAddresses(cart, []),
  },
  'checkout-many-addresses': {
    description: 'An address in every city, with long names',
    createEntries: createParcelEntries,
    setUp: (cart) => replaceAddresses(cart, servedCities),
  },
  'checkout-unserved': {
    description: 'The only address is in a city where no shop delivers',
    createEntries: createParcelEntries,
    setUp: (cart) => replaceAddresses(cart, unservedCities),
  },
  'checkout-gift-cards': {
    description: 'Gift cards only, and a saved address',
    createEntries: createGiftCardEntries,
  },
  'checkout-gift-cards-no-address': {
    description: 'Gift cards only, and no saved address',
    createEntries: createGiftCardEntries,
    setUp: (cart) => replaceAddresses(cart, []),
  },
  'checkout-mixed': {
    description: 'A gift card among products',
    createEntries: (concept) => [...createParcelEntries(concept), ...createGiftCardEntries(concept)],
  },
  'checkout-no-store': {
    description: 'Store pickup, but no store offers it',
    createEntries: createParcelEntries,
    setUp: () => {
      sandboxData.storePickup = 'no store';
    },
  },
  'checkout-no-collection': {
    description: 'Home delivery only',
    createEntries: createParcelEntries,
    setUp: () => {
      sandboxData.storePickup = 'off';
    },
  },
  'checkout-no-slot': {
    description: 'Furniture, but the delivery van is fully booked (Nesterra and Pemmi)',
    createEntries: createFurnitureEntries,
    setUp: () => {
      for (let days = 0; days < 60; days++) sandboxData.bookedVanDays.add(createVanDay(days).dateInRequest);
    },
  },
  'checkout-slot-gone': {
    description: 'The chosen delivery day is booked up in the meantime (Nesterra and Pemmi)',
    createEntries: createFurnitureEntries,
    setUp: () => scheduleEvent('billingDetails', bookAllVanDays),
  },
  'checkout-sold-out': {
    description: 'A product sells out on the way to the checkout',
    createEntries: createParcelEntries,
    setUp: () => scheduleEvent('shippingDetails', sellOutFirstEntry),
  },
  'checkout-emptied': {
    description: 'Another phone empties the basket on the way to the checkout',
    createEntries: createParcelEntries,
    setUp: () =>
      scheduleEvent('shippingDetails', (cart) => {
        cart.entries = [];
      }),
  },
  'checkout-ordered': {
    description: 'Another phone orders the basket on the way to the checkout',
    createEntries: createParcelEntries,
    setUp: () => scheduleEvent('shippingDetails', placeOrder),
  },
  'checkout-signed-out': {
    description: 'The session expires when the checkout opens',
    createEntries: createParcelEntries,
    setUp: () =>
      scheduleEvent('shippingDetails', () => {
        sandboxData.tokensValidFrom = { access: getUniqueTimestamp(), refresh: getUniqueTimestamp() };
      }),
  },
};
