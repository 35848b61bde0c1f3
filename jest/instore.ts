/** Prepares a signed-in shopper who is in a store and has scanned products. */
import { BUILD_CONCEPT } from 'build:concept';
import { change } from '../sandbox/business/basket';
import { storesOf } from '../sandbox/business/delivery';
import { issueTokens } from '../sandbox/tokens';
import { makeCart, world } from '../sandbox/world';
import { remember } from './app';
import { whereabouts } from './location';

interface Coordinates {
  latitude: number;
  longitude: number;
}

const [first, second] = storesOf(BUILD_CONCEPT);
if (!first || !second) throw new Error('The shop has too few stores');
/** A store with self-checkout. */
export const store = first;
/** A store without self-checkout: shoppers pay at a till. */
export const storeWithTills = second;

/** Sets the position of the shopper's phone. Without coordinates, the phone can't find its position. */
export function standAt(coords?: Coordinates) {
  whereabouts.granted = true;
  whereabouts.current = async () => {
    if (!coords) throw new Error('No satellite');
    return { coords };
  };
}

/** Creates the cart of a shopper who is in the store with self-checkout. */
export function fillInstoreBasket(products: readonly (readonly [code: string, quantity: number])[]) {
  const [owner] = world.shoppers;
  const cart = makeCart(BUILD_CONCEPT, owner, store.code);
  for (const [code, quantity] of products) change(cart, code, quantity);
  remember({ loggedIn_access_token: issueTokens(owner).access_token, _kvnemail: owner?.uid });
  standAt(store);
  return cart;
}
