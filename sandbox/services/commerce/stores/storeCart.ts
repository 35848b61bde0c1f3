/** Finds the cart of a request that a shopper sends from inside a store. */
import type { Context, MiddlewareHandler } from 'hono';
import { addCart, type Cart, findCart } from '../../../sandboxData';
import { findShopByHost } from '../../../shops';
import { findTokenHolder } from '../../../tokens';
import { type CommerceEnv, sendCartNotFound, sendError } from '../http';

/**
 * Identifies the shop and the shopper of a request. The request goes to the web shop's site, so its host determines the
 * shop.
 */
export const identifyShopper: MiddlewareHandler<CommerceEnv> = async (c, next) => {
  const holder = findTokenHolder(c.req.header('access_token'));
  const shop = findShopByHost(new URL(c.req.url).host);
  if (!holder || !shop) return sendError(c, 401, 'InvalidTokenError', 'Invalid access token');
  c.set('concept', shop.concept);
  if (holder !== 'guest') c.set('shopper', holder);
  await next();
};

export type StoreContext = Context<CommerceEnv, '/:store'>;
export type StoreCartHandler = (cart: Cart, c: StoreContext) => Response | Promise<Response>;

/** Passes the signed-in shopper's cart in this store to the handler. Creates the cart if there is none yet. */
export const withOwnStoreCart = (handle: StoreCartHandler) => (c: StoreContext) => {
  const { concept, shopper: owner } = c.var;
  if (!owner) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
  const { store: visitedStoreCode } = c.req.param();
  const cart = findCart(concept, { owner, visitedStoreCode }) ?? addCart(concept, owner, visitedStoreCode);
  return handle(cart, c);
};

/** Passes a guest's cart to the handler. Finds the cart by the ID in the path. */
export const withGuestStoreCart =
  (handle: StoreCartHandler) => (c: Context<CommerceEnv, '/:store/:guid'>) => {
    const { store: visitedStoreCode, guid } = c.req.param();
    const cart = findCart(c.var.concept, { guestCartGuid: guid, visitedStoreCode });
    return cart ? handle(cart, c) : sendCartNotFound(c);
  };
