/** Who asks the search service: the keys name the shop, and the visitor's id the shopper. */
import type { MiddlewareHandler } from 'hono';
import { settings } from '../../../settings/sandbox';
import { type Shop, shops } from '../../shops';
import { world } from '../../world';

export interface SearchEnv {
  Variables: { shop: Shop };
}

/** Whoever is signed in; others go by their device. */
export const findShopperByVisitorId = (uid = '') =>
  world.shoppers.find(({ customerPK }) => uid === `uid-${customerPK}`);

/** The key for products by their ids comes as a header instead. */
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
