/** Which shop asks the search service: its keys say so. */
import type { MiddlewareHandler } from 'hono';
import { settings } from '../../../settings/sandbox';
import { type Shop, shops } from '../../shops';

export interface Asked {
  Variables: { shop: Shop };
}

/** The key for products by their ids comes as a header instead. */
export const ofShop: MiddlewareHandler<Asked> = async (c, next) => {
  const { key = c.req.header('Authorization'), site } = c.req.param() as { key?: string; site?: string };
  const shop = Object.values(shops).find(({ concept }) => {
    const { ubdSK, ubdAK } = settings.serviceKeys.prod[concept].unbxd;
    return site === ubdSK && key === ubdAK;
  });
  if (!shop) return c.json({ error: { code: 401, msg: 'Unknown API key or site key' } }, 401);
  c.set('shop', shop);
  await next();
};
