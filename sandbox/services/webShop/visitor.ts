/** Who is looking at a page: the shop's session lives in cookies, and comes from the app as headers. */
import type { Context, MiddlewareHandler } from 'hono';
import { getCookie, setCookie } from 'hono/cookie';
import type { Shopper } from '../../shoppers';
import { type Shop, shopAt } from '../../shops';
import { holderOf } from '../../tokens';
import { type Cart, findCart, makeCart } from '../../world';

export interface WebShopEnv {
  Variables: { shop: Shop; shopper?: Shopper; cart?: Cart };
}

const setShopCookie = (c: Context<WebShopEnv>, name: string, value: string) =>
  setCookie(c, name, value, { path: `/${c.var.shop.host}/`, httpOnly: true, sameSite: 'Lax' });

const findShopperByToken = (token?: string) => {
  const holder = holderOf(token);
  return holder === 'guest' ? undefined : holder;
};

export const signIn = (c: Context<WebShopEnv>, token: string) => setShopCookie(c, 'session', token);
export const signOut = (c: Context<WebShopEnv>) => setShopCookie(c, 'session', '');

export const identifyVisitor: MiddlewareHandler<WebShopEnv> = async (c, next) => {
  const shop = shopAt(new URL(c.req.url).host);
  if (!shop) return c.notFound();
  c.set('shop', shop);
  // The app knows best: where it brings a guest, an older session of these pages ends.
  const fromApp = c.req.header('at');
  const shopper = findShopperByToken(fromApp ?? getCookie(c, 'session'));
  if (fromApp !== undefined) setShopCookie(c, 'session', shopper ? fromApp : '');
  c.set('shopper', shopper);
  c.set('cart', findCart(shop.concept, { guid: getCookie(c, 'cart'), owner: shopper }));
  await next();
};

/** The visitor's cart, made when the first thing goes into it. */
export function getOrCreateCart(c: Context<WebShopEnv>) {
  const { cart, shop, shopper } = c.var;
  if (cart) return cart;
  const made = makeCart(shop.concept, shopper);
  setShopCookie(c, 'cart', made.guid);
  return made;
}
