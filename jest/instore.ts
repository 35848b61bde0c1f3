/** What tests of shopping in a store share: a signed-in shopper who stands there and has scanned something. */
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
export const store = first;
/** Has no self-checkout. */
export const storeWithTills = second;

/** Without a place, the phone can't tell where it is. */
export function standAt(coords?: Coordinates) {
  whereabouts.granted = true;
  whereabouts.current = async () => {
    if (!coords) throw new Error('No satellite');
    return { coords };
  };
}

/** In `store`. */
export function fillInstoreBasket(things: readonly (readonly [code: string, quantity: number])[]) {
  const [owner] = world.shoppers;
  const cart = makeCart(BUILD_CONCEPT, owner, store.code);
  for (const [code, quantity] of things) change(cart, code, quantity);
  remember({ loggedIn_access_token: issueTokens(owner).access_token, _kvnemail: owner?.uid });
  standAt(store);
  return cart;
}
