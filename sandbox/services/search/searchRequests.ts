/** Identifies the shop and the shopper of a request to the search service. */
import type { MiddlewareHandler } from 'hono';
import { settings } from '../../../settings/sandbox';
import { type Shop, shops } from '../../shops';
import { world } from '../../world';

export interface SearchEnv {
  Variables: { shop: Shop };
}

/** Returns undefined for guests: their visitor ID identifies the device. */
export const findShopperByVisitorId = (uid = '') =>
  world.shoppers.find(({ customerPK }) => uid === `uid-${customerPK}`);

/**
 * Finds the shop by its site key and API key, and rejects requests without valid keys. The API key is a part of the
 * path, except in requests for products by their codes, which send it as a header.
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
