/** Who is looking at a page: the shop's session lives in cookies, and comes from the app as headers. */
import type { Context, MiddlewareHandler } from 'hono';
import { getCookie, setCookie } from 'hono/cookie';
import type { Shopper } from '../../shoppers';
import { type Shop, shopAt } from '../../shops';
import { holderOf } from '../../tokens';
import { type Cart, findCart, makeCart } from '../../world';

export interface Visit {
  Variables: { shop: Shop; shopper?: Shopper; cart?: Cart };
}

const keep = (c: Context<Visit>, name: string, value: string) =>
  setCookie(c, name, value, { path: `/${c.var.shop.host}/`, httpOnly: true, sameSite: 'Lax' });

const shopperOf = (token?: string) => {
  const holder = holderOf(token);
  return holder === 'guest' ? undefined : holder;
};

export const signIn = (c: Context<Visit>, token: string) => keep(c, 'session', token);
export const signOut = (c: Context<Visit>) => keep(c, 'session', '');

export const visit: MiddlewareHandler<Visit> = async (c, next) => {
  const shop = shopAt(new URL(c.req.url).host);
  if (!shop) return c.notFound();
  c.set('shop', shop);
  // The app knows best: where it brings a guest, an older session of these pages ends.
  const fromApp = c.req.header('at');
  const shopper = shopperOf(fromApp ?? getCookie(c, 'session'));
  if (fromApp !== undefined) keep(c, 'session', shopper ? fromApp : '');
  c.set('shopper', shopper);
  c.set('cart', findCart(shop.concept, { guid: getCookie(c, 'cart'), owner: shopper }));
  await next();
};

/** The visitor's cart, made when the first thing goes into it. */
export function ownCart(c: Context<Visit>) {
  const { cart, shop, shopper } = c.var;
  if (cart) return cart;
  const made = makeCart(shop.concept, shopper);
  keep(c, 'cart', made.guid);
  return made;
}
