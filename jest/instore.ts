/** Prepares a signed-in shopper who is in a store and has scanned products. */
import { BUILD_CONCEPT } from 'build:concept';
import { changeQuantityBy } from '../sandbox/business/basket';
import { getAllStores } from '../sandbox/business/delivery';
import { addCart, sandboxData } from '../sandbox/sandboxData';
import { issueTokens } from '../sandbox/tokens';
import { setStoredValues } from './app';
import { simulatedLocation } from './location';

interface Coordinates {
  latitude: number;
  longitude: number;
}

const [firstStore, secondStore] = getAllStores(BUILD_CONCEPT);
if (!firstStore || !secondStore) throw new Error('The shop has too few stores');
export const storeWithSelfCheckout = firstStore;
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
export function signInWithInstoreBasket(products: readonly (readonly [code: string, quantity: number])[]) {
  const [owner] = sandboxData.shoppers;
  const cart = addCart(BUILD_CONCEPT, owner, storeWithSelfCheckout.code);
  for (const [code, quantity] of products) changeQuantityBy(cart, code, quantity);
  setStoredValues({ loggedIn_access_token: issueTokens(owner).access_token, _kvnemail: owner?.uid });
  setShopperPosition(storeWithSelfCheckout);
  return cart;
}
