/** Prepares a signed-in shopper with a filled cart. */
import { BUILD_CONCEPT } from 'build:concept';
import { catalogue } from '../sandbox/catalogue';
import { type Cart, sandboxData } from '../sandbox/sandboxData';
import { issueTokens } from '../sandbox/tokens';
import { setStoredValues } from './app';

/** Codes of products with more than five pieces in stock. */
export const inStockCodes = catalogue[BUILD_CONCEPT].products.flatMap(({ sizes, special }) =>
  special.isGiftCard ? [] : sizes.filter(({ stock }) => stock > 5).map(({ code }) => code),
);

/** Signs in the shopper who owns the cart. */
export const signInCartOwner = ({ owner, code }: Cart) =>
  setStoredValues({
    loggedIn_access_token: issueTokens(owner).access_token,
    _kvnemail: owner?.uid,
    _kvnub: code,
  });

/** Creates a cart in place of all others, signs in its owner, and returns the cart. */
export function signInWithBasket(
  products: readonly (readonly [code: string, quantity: number])[],
  voucherCodes: string[] = [],
) {
  const [owner] = sandboxData.shoppers;
  const entries = products.map(([code, quantity]) => ({ code, quantity }));
  const cart: Cart = { concept: BUILD_CONCEPT, guid: 'guid-1', code: 'cart-1', owner, entries, voucherCodes };
  sandboxData.carts.splice(0, sandboxData.carts.length, cart);
  signInCartOwner(cart);
  return cart;
}
