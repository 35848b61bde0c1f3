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

const [firstStore, secondStore] = storesOf(BUILD_CONCEPT);
if (!firstStore || !secondStore) throw new Error('The shop has too few stores');
export const selfCheckoutStore = firstStore;
/** A store without self-checkout, where shoppers pay at a till. */
export const storeWithTills = secondStore;

/** Sets the position of the shopper's phone. Without coordinates, the phone can't find its position. */
export function setShopperPosition(coords?: Coordinates) {
  simulatedLocation.granted = true;
  simulatedLocation.current = async () => {
    if (!coords) throw new Error('No satellite');
    return { coords };
  };
}

/** Signs in a shopper who is in the store with self-checkout, creates their cart there, and returns it. */
export function fillInstoreBasket(products: readonly (readonly [code: string, quantity: number])[]) {
  const [owner] = world.shoppers;
  const cart = makeCart(BUILD_CONCEPT, owner, selfCheckoutStore.code);
  for (const [code, quantity] of products) changeQuantity(cart, code, quantity);
  setStoredValues({ loggedIn_access_token: issueTokens(owner).access_token, _kvnemail: owner?.uid });
  setShopperPosition(selfCheckoutStore);
  return cart;
}
