/** Who asks a store, and for which cart. */
import type { Context, MiddlewareHandler } from 'hono';
import { shopAt } from '../../../shops';
import { holderOf } from '../../../tokens';
import { type Cart, findCart, makeCart } from '../../../world';
import { type CommerceEnv, sendCartNotFound, sendError } from '../http';

/** At the web shop's addresses, the host says which shop it is. */
export const identifyShopper: MiddlewareHandler<CommerceEnv> = async (c, next) => {
  const holder = holderOf(c.req.header('access_token'));
  const shop = shopAt(new URL(c.req.url).host);
  if (!holder || !shop) return sendError(c, 401, 'InvalidTokenError', 'Invalid access token');
  c.set('concept', shop.concept);
  if (holder !== 'guest') c.set('shopper', holder);
  await next();
};

export type StoreContext = Context<CommerceEnv, '/:store'>;
export type StoreCartHandler = (cart: Cart, c: StoreContext) => Response | Promise<Response>;

/** Every store has a cart for each signed-in shopper. */
export const withOwnCart = (answer: StoreCartHandler) => (c: StoreContext) => {
  const { concept, shopper: owner } = c.var;
  if (!owner) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
  const { store: inStore } = c.req.param();
  return answer(findCart(concept, { owner, inStore }) ?? makeCart(concept, owner, inStore), c);
};

export const withGuestCart = (answer: StoreCartHandler) => (c: Context<CommerceEnv, '/:store/:guid'>) => {
  const { store: inStore, guid } = c.req.param();
  const cart = findCart(c.var.concept, { guid, inStore });
  return cart ? answer(cart, c) : sendCartNotFound(c);
};
