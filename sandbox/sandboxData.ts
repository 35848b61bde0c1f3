/** The sandbox's data: shoppers, carts, reviews and what scenarios change. A reset restores the initial state. */
import type { ConceptKey } from '@/config/settings';
import { createGiftCards, type GiftCard } from './giftCards';
import { type Checkout, createShoppers, type Entry, type Shopper } from './shoppers';

export interface Cart extends Checkout {
  /** Identifies a guest's cart in requests. */
  guid: string;
  /** Identifies a signed-in shopper's cart in requests. */
  code: string;
  concept: ConceptKey;
  /** Undefined for a guest. */
  owner?: Shopper;
  entries: Entry[];
}

export interface Review {
  id: string;
  /** Style code of the product. All colours of a style share their reviews. */
  style: string;
  stars: number;
  author: string;
  title: string;
  text: string;
  date: Date;
}

export interface SandboxData {
  shoppers: Shopper[];
  carts: Cart[];
  createdCartCount: number;
  /** Fills each new cart of a guest, for scenarios that start with a basket. */
  fillGuestCart?: (cart: Cart) => void;
  giftCards: GiftCard[];
  /** Number of wrong one-time passwords since the last one was sent, by mobile number. */
  failedOtpAttempts: Map<string, number>;
  /** Reviews that shoppers have written since the last reset, newest first. */
  reviews: Review[];
  /** For each review, the IDs of the shoppers who voted on it, and whether they found it useful. */
  votes: Map<Review['id'], Map<string, boolean>>;
  /** Codes of sizes that have sold out since the last reset. */
  soldOut: Set<string>;
  /** Codes of products that are no longer sold, but may still be among a shopper's favourites. */
  discontinued: Set<string>;
  /** Days on which the shops' own vans are fully booked, in the form "25-1-2025". */
  bookedVanDays: Set<string>;
  /** Payment methods on offer. If undefined, all are. */
  payModes?: readonly string[];
  /**
   * Whether shoppers can pick up orders in a store. With "no store", the checkout offers this, but has no stores to
   * choose from.
   */
  storePickup: 'on' | 'no store' | 'off';
  /** An event of a scenario. It happens once, just before the sandbox responds to the given checkout request. */
  scheduledEvent?: {
    beforeRequest: 'shippingDetails' | 'billingDetails' | 'preparePaymentTransactionRequest';
    run: (cart: Cart, owner: Shopper) => void;
  };
  /** Days until a membership ends, for shoppers who had it before the sandbox started. */
  membershipDaysLeft: number;
  /** E-mail addresses to notify when a product is back in stock, by product code. */
  stockAlerts: Map<string, Set<string>>;
  /** Codes of recently viewed products, newest first, by the search service's visitor ID. */
  viewedProducts: Map<string, string[]>;
  /** Number of times that a listing repeats each product, to test long listings. Usually 1. */
  copiesPerProduct: number;
  /** Number of products that the app requests at once. If undefined, the app decides. */
  hitsPerPage?: number;
  /** Popular searches. If undefined, each shop has its own. */
  popularSearches?: readonly string[];
  /** Whether listings show filters between the products. */
  showsInlineFilters: boolean;
  /** Whether the home page reminds shoppers of the products in their basket. */
  showsBasketReminder: boolean;
  /** Timestamps in milliseconds. Tokens issued before them have expired. */
  tokensValidFrom: { access: number; refresh: number };
  /** Oldest build of the app that the backend still supports. */
  lastSupportedBuild: string;
}

const createSandboxData = (): SandboxData => ({
  shoppers: createShoppers(),
  carts: [],
  createdCartCount: 0,
  giftCards: createGiftCards(),
  failedOtpAttempts: new Map(),
  reviews: [],
  votes: new Map(),
  soldOut: new Set(),
  discontinued: new Set(),
  bookedVanDays: new Set(),
  storePickup: 'on',
  membershipDaysLeft: 212,
  stockAlerts: new Map(),
  viewedProducts: new Map(),
  copiesPerProduct: 1,
  showsInlineFilters: false,
  showsBasketReminder: false,
  tokensValidFrom: { access: 0, refresh: 0 },
  lastSupportedBuild: '1',
});

let lastTimestamp = 0;
/** Returns the current time in milliseconds. Never returns the same value twice, because IDs are made from it. */
export function getUniqueTimestamp() {
  lastTimestamp = Math.max(Date.now(), lastTimestamp + 1);
  return lastTimestamp;
}

export let sandboxData = createSandboxData();

export function resetSandboxData() {
  sandboxData = createSandboxData();
}

interface CartQuery {
  /** Identifies a guest's cart. Has no effect if there is an owner. */
  guestCartGuid?: string;
  /** The signed-in shopper. Undefined for a guest. */
  owner?: Shopper;
  /** Code of the store in which the shopper scans products. */
  visitedStoreCode?: string;
}

/**
 * Finds a signed-in shopper's cart by its owner, or a guest's cart by its guid. A signed-in shopper has one cart for
 * the web shop, and one for each store.
 */
export const findCart = (concept: ConceptKey, { guestCartGuid, owner, visitedStoreCode }: CartQuery) =>
  sandboxData.carts.find(
    (cart) =>
      cart.concept === concept &&
      cart.visitedStoreCode === visitedStoreCode &&
      cart.owner === owner &&
      (owner || cart.guid === guestCartGuid),
  );

/** Finds a cart by the ID in a request: the guid of any cart, or the code of a signed-in shopper's cart. */
export function findCartById(id: string, concept: ConceptKey, owner?: Shopper) {
  if (!owner) return findCart(concept, { guestCartGuid: id });
  // Signed-in shoppers have a single online cart in each shop. It counts as not found if the request names another one.
  const onlineCart = findCart(concept, { owner });
  return onlineCart?.guid === id || onlineCart?.code === id ? onlineCart : undefined;
}

/** Runs the scenario's event, if it is scheduled to happen just before a request to this path. */
export function runEventScheduledBefore(requestPath: string, concept: ConceptKey, owner: Shopper) {
  const { scheduledEvent } = sandboxData;
  const cart = findCart(concept, { owner });
  if (!cart || !scheduledEvent || !requestPath.endsWith(scheduledEvent.beforeRequest)) return;
  sandboxData.scheduledEvent = undefined;
  scheduledEvent.run(cart, owner);
}

/**
 * Creates a cart for a signed-in shopper or, without an owner, for a guest. If the shopper scans products in a store,
 * `visitedStoreCode` is its code.
 */
export function addCart(concept: ConceptKey, owner?: Shopper, visitedStoreCode?: string) {
  sandboxData.createdCartCount++;
  const code = String(sandboxData.createdCartCount).padStart(8, '0');
  const cart: Cart = {
    guid: `cart-${concept}-${code}`,
    code,
    concept,
    owner,
    visitedStoreCode,
    entries: [],
  };
  sandboxData.carts.push(cart);
  if (!owner && !visitedStoreCode) sandboxData.fillGuestCart?.(cart);
  return cart;
}

/**
 * Moves everything from a guest's cart into the cart of the shopper who has signed in, and deletes the guest's cart.
 */
export function mergeCarts(guestCart: Cart, shopperCart: Cart) {
  for (const entry of guestCart.entries) {
    // Gift cards stay separate entries, because each has its own receiver.
    const sameSize = shopperCart.entries.find(
      ({ code, receiver }) => code === entry.code && !receiver && !entry.receiver,
    );
    if (sameSize) sameSize.quantity += entry.quantity;
    else shopperCart.entries.push(entry);
  }
  if (!shopperCart.voucherCodes?.length) shopperCart.voucherCodes = guestCart.voucherCodes;
  shopperCart.pincode = guestCart.pincode ?? shopperCart.pincode;
  sandboxData.carts.splice(sandboxData.carts.indexOf(guestCart), 1);
}
