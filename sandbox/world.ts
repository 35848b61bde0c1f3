/** What the played services remember. A reset makes it anew, the same every time. */
import type { ConceptKey } from '@/config/settings';
import { createGiftCards, type GiftCard } from './giftCards';
import { type Checkout, createShoppers, type Entry, type Shopper } from './shoppers';

export interface Cart extends Checkout {
  /** Names the cart of a guest. */
  guid: string;
  /** Names the cart of a signed-in shopper. */
  code: string;
  concept: ConceptKey;
  /** Undefined for a guest. */
  owner?: Shopper;
  entries: Entry[];
}

export interface Review {
  id: string;
  /** The product's style; its colours share their reviews. */
  style: string;
  stars: number;
  author: string;
  title: string;
  text: string;
  date: Date;
}

export interface World {
  shoppers: Shopper[];
  carts: Cart[];
  createdCarts: number;
  /** Puts into every new cart of a guest what a scenario wants there. */
  fillCart?: (cart: Cart) => void;
  giftCards: GiftCard[];
  /** How often a wrong code was tried since one was last sent, by mobile number. */
  wrongCodes: Map<string, number>;
  /** What shoppers wrote since the start, newest first. */
  reviews: Review[];
  /** Whether a shopper, by their key, found a review useful. */
  votes: Map<Review['id'], Map<string, boolean>>;
  /** Codes of sizes whose last piece somebody else has just bought. */
  soldOut: Set<string>;
  /** Codes of products that are no longer sold, and still stand among favourites. */
  withdrawn: Set<string>;
  /** Days on which the shops' own vans are fully booked. */
  bookedVanDays: Set<string>;
  /** The ways of paying that are offered, when not all are. */
  payModes?: readonly string[];
  /** Whether shoppers can fetch their orders. */
  collection: 'on' | 'no store' | 'off';
  /** Happens once, while a shopper is at the checkout: just before the answer to that request for their cart. */
  scheduledEvent?: {
    beforeRequest: 'shippingDetails' | 'billingDetails' | 'preparePaymentTransactionRequest';
    run: (cart: Cart, owner: Shopper) => void;
  };
  /** In days, for memberships from before the first order that is known. */
  membershipEndsIn: number;
  /** Mail addresses that wait for a product, by its code. */
  waiting: Map<string, Set<string>>;
  /** Codes of products that somebody looked at, newest first, by the search service's name for the visitor. */
  viewed: Map<string, string[]>;
  /** How often each product stands in a listing. */
  copies: number;
  /** Products that a listing asks for at once, when it shall not be the app's own choice. */
  hitsPerPage?: number;
  /** What shoppers search for most, when it shall not be the shop's own list. */
  searches?: readonly string[];
  /** Listings offer filters between the products. */
  inlineFilters: boolean;
  /** The home page shows what was left in the basket. */
  remindsOfBasket: boolean;
  /** Tokens from before these moments are refused. */
  tokensFrom: { access: number; refresh: number };
  lastSupportedBuild: string;
}

const createWorld = (): World => ({
  shoppers: createShoppers(),
  carts: [],
  createdCarts: 0,
  giftCards: createGiftCards(),
  wrongCodes: new Map(),
  reviews: [],
  votes: new Map(),
  soldOut: new Set(),
  withdrawn: new Set(),
  bookedVanDays: new Set(),
  collection: 'on',
  membershipEndsIn: 212,
  waiting: new Map(),
  viewed: new Map(),
  copies: 1,
  inlineFilters: false,
  remindsOfBasket: false,
  tokensFrom: { access: 0, refresh: 0 },
  lastSupportedBuild: '1',
});

let lastTimestamp = 0;
/** The time in milliseconds, never the same twice. */
export function moment() {
  lastTimestamp = Math.max(Date.now(), lastTimestamp + 1);
  return lastTimestamp;
}

export let world = createWorld();

export function resetWorld() {
  world = createWorld();
}

interface CartQuery {
  guid?: string;
  owner?: Shopper;
  inStore?: string;
}

/** A signed-in shopper has one cart in each shop, and one in each of its stores; a guest's is known by its guid. */
export const findCart = (concept: ConceptKey, { guid, owner, inStore }: CartQuery) =>
  world.carts.find(
    (cart) =>
      cart.concept === concept &&
      cart.inStore === inStore &&
      cart.owner === owner &&
      (owner || cart.guid === guid),
  );

/** A guest's cart goes by its guid; a shopper's by its code, and some requests say the guid. */
export function cartNamed(id: string, concept: ConceptKey, owner?: Shopper) {
  const cart = findCart(concept, { guid: id, owner });
  return cart?.guid === id || (owner && cart?.code === id) ? cart : undefined;
}

/** Runs what a scenario keeps for the moment just before this request. */
export function letHappen(path: string, concept: ConceptKey, owner: Shopper) {
  const { scheduledEvent: meanwhile } = world;
  const cart = findCart(concept, { owner });
  if (!cart || !meanwhile || !path.endsWith(meanwhile.beforeRequest)) return;
  world.scheduledEvent = undefined;
  meanwhile.run(cart, owner);
}

export function makeCart(concept: ConceptKey, owner?: Shopper, inStore?: string) {
  world.createdCarts++;
  const code = String(world.createdCarts).padStart(8, '0');
  const cart: Cart = { guid: `cart-${concept}-${code}`, code, concept, owner, inStore, entries: [] };
  world.carts.push(cart);
  if (!owner && !inStore) world.fillCart?.(cart);
  return cart;
}

/** Moves everything into the other cart; the emptied one is gone. */
export function mergeCarts(from: Cart, into: Cart) {
  for (const moved of from.entries) {
    const same = into.entries.find(
      ({ code, receiver }) => code === moved.code && !receiver && !moved.receiver,
    );
    if (same) same.quantity += moved.quantity;
    else into.entries.push(moved);
  }
  if (!into.vouchers?.length) into.vouchers = from.vouchers;
  into.pincode = from.pincode ?? into.pincode;
  world.carts.splice(world.carts.indexOf(from), 1);
}
