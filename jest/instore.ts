/** Prepares a signed-in shopper who is in a store and has scanned products. */
import { BUILD_CONCEPT } from 'build:concept';
import { changeQuantity } from '../sandbox/business/basket';
import { storesOf } from '../sandbox/business/delivery';
import { issueTokens } from '../sandbox/tokens';
import { makeCart, world } from '../sandbox/world';
import { setStoredValues } from './app';
import { simulatedLocation } from './location';

interface Coordinates {
  latitude: number;
  longitude: number;
}

const [first, second] = storesOf(BUILD_CONCEPT);
if (!first || !second) throw new Error('The shop has too few stores');
/** A store with self-checkout. */
export const selfCheckoutStore = first;
/** A store without self-checkout: shoppers pay at a till. */
export const storeWithTills = second;

/** Sets the position of the shopper's phone. Without coordinates, the phone can't find its position. */
export function setShopperPosition(coords?: Coordinates) {
  simulatedLocation.granted = true;
  simulatedLocation.current = async () => {
    if (!coords) throw new Error('No satellite');
    return { coords };
  };
}

/** Creates the cart of a shopper who is in the store with self-checkout. */
export function fillInstoreBasket(products: readonly (readonly [code: string, quantity: number])[]) {
  const [owner] = world.shoppers;
  const cart = makeCart(BUILD_CONCEPT, owner, selfCheckoutStore.code);
  for (const [code, quantity] of products) changeQuantity(cart, code, quantity);
  setStoredValues({ loggedIn_access_token: issueTokens(owner).access_token, _kvnemail: owner?.uid });
  setShopperPosition(selfCheckoutStore);
  return cart;
}
