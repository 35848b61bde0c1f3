/** Identifies the shop and the shopper of a request to the search service. */
import type { MiddlewareHandler } from 'hono';
import { settings } from '../../../settings/sandbox';
import { sandboxData } from '../../sandboxData';
import { type Shop, shops } from '../../shops';

export interface SearchEnv {
  Variables: { shop: Shop };
}

/**
 * Finds the signed-in shopper with this visitor ID. Returns undefined for a guest, whose visitor ID only identifies the
 * phone or browser.
 */
export const findShopperByVisitorId = (visitorId = '') =>
  sandboxData.shoppers.find(({ customerPK }) => visitorId === `uid-${customerPK}`);

/**
 * Finds the shop by the site key and the API key of a request. Rejects requests without valid keys. The API key is in
 * the path, except in requests for products by their codes, which send it in a header.
 */
export const identifyShopByApiKey: MiddlewareHandler<SearchEnv> = async (c, next) => {
  const { key = c.req.header('Authorization'), site } = c.req.param() as { key?: string; site?: string };
  const shop = Object.values(shops).find(({ concept }) => {
    const { ubdSK, ubdAK } = settings.serviceKeys.prod[concept].unbxd;
    return site === ubdSK && key === ubdAK;
  });
  if (!shop) return c.json({ error: { code: 401, msg: 'Unknown API key or site key' } }, 401);
  c.set('shop', shop);
  await next();
};
