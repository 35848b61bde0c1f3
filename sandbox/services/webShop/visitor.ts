/**
 * Identifies the visitor of the web shop by their access token. Browsers send the token in the cookie `session`, and
 * the app sends it in a header.
 */
import type { Context, MiddlewareHandler } from 'hono';
import { getCookie, setCookie } from 'hono/cookie';
import { addCart, type Cart, findCart } from '../../sandboxData';
import type { Shopper } from '../../shoppers';
import { findShopByHost, type Shop } from '../../shops';
import { findTokenHolder } from '../../tokens';

export interface WebShopEnv {
  Variables: { shop: Shop; shopper?: Shopper; cart?: Cart };
}

const setShopCookie = (c: Context<WebShopEnv>, name: string, value: string) =>
  setCookie(c, name, value, { path: `/${c.var.shop.host}/`, httpOnly: true, sameSite: 'Lax' });

const findShopperByToken = (token?: string) => {
  const holder = findTokenHolder(token);
  return holder === 'guest' ? undefined : holder;
};

export const signIn = (c: Context<WebShopEnv>, token: string) => setShopCookie(c, 'session', token);
export const signOut = (c: Context<WebShopEnv>) => setShopCookie(c, 'session', '');

/**
 * Sets the shop, the shopper and the cart of a request. The shopper is undefined for guests, and the cart is undefined
 * until the visitor adds a product.
 */
export const identifyVisitor: MiddlewareHandler<WebShopEnv> = async (c, next) => {
  const shop = findShopByHost(new URL(c.req.url).host);
  if (!shop) return c.notFound();
  c.set('shop', shop);
  // The app's token replaces the one in the cookie, even if the app sends a guest's token. Otherwise, a guest would see
  // the account of the shopper who used the app before.
  const appToken = c.req.header('at');
  const shopper = findShopperByToken(appToken ?? getCookie(c, 'session'));
  if (appToken !== undefined) setShopCookie(c, 'session', shopper ? appToken : '');
  c.set('shopper', shopper);
  c.set('cart', findCart(shop.concept, { guestCartGuid: getCookie(c, 'cart'), owner: shopper }));
  await next();
};

export function getOrCreateCart(c: Context<WebShopEnv>) {
  const { cart, shop, shopper } = c.var;
  if (cart) return cart;
  const newCart = addCart(shop.concept, shopper);
  setShopCookie(c, 'cart', newCart.guid);
  return newCart;
}
