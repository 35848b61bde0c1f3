/** Identifies the shop and the shopper of a request to the search service. */
import type { MiddlewareHandler } from 'hono';
import { settings } from '../../../settings/sandbox';
import { type Shop, shops } from '../../shops';
import { world } from '../../world';

export interface SearchEnv {
  Variables: { shop: Shop };
}

/**
 * Finds the signed-in shopper with this visitor ID. Returns undefined for guests, whose ID only identifies their
 * device.
 */
export const findShopperByVisitorId = (uid = '') =>
  world.shoppers.find(({ customerPK }) => uid === `uid-${customerPK}`);

/**
 * Finds the shop by the keys in the request, and rejects requests without valid keys. The API key is usually in the
 * path. Requests for products by their codes have it in a header instead.
 */
export const requireApiKey: MiddlewareHandler<SearchEnv> = async (c, next) => {
  const { key = c.req.header('Authorization'), site } = c.req.param() as { key?: string; site?: string };
  const shop = Object.values(shops).find(({ concept }) => {
    const { ubdSK, ubdAK } = settings.serviceKeys.prod[concept].unbxd;
    return site === ubdSK && key === ubdAK;
  });
  if (!shop) return c.json({ error: { code: 401, msg: 'Unknown API key or site key' } }, 401);
  c.set('shop', shop);
  await next();
};
