/** What tests of the basket share: a signed-in shopper who has filled it before. */
import { BUILD_CONCEPT } from 'build:concept';
import { catalogue } from '../sandbox/catalogue';
import { issueTokens } from '../sandbox/tokens';
import { type Cart, world } from '../sandbox/world';
import { remember } from './app';

/** Codes of things that the shop has enough of. */
export const inStock = catalogue[BUILD_CONCEPT].products.flatMap(({ sizes, special }) =>
  special.isGiftCard ? [] : sizes.filter(({ stock }) => stock > 5).map(({ code }) => code),
);

/** Signs the cart's owner in on this phone. */
export const openAsOwner = ({ owner, code }: Cart) =>
  remember({
    loggedIn_access_token: issueTokens(owner).access_token,
    _kvnemail: owner?.uid,
    _kvnub: code,
  });

/** The only cart that the services know. */
export function fillBasket(
  things: readonly (readonly [code: string, quantity: number])[],
  vouchers: string[] = [],
) {
  const [owner] = world.shoppers;
  const entries = things.map(([code, quantity]) => ({ code, quantity }));
  const cart: Cart = { concept: BUILD_CONCEPT, guid: 'guid-1', code: 'cart-1', owner, entries, vouchers };
  world.carts.splice(0, world.carts.length, cart);
  openAsOwner(cart);
  return cart;
}
