/** The carts of guests and signed-in shoppers. */
import { type Context, Hono } from 'hono';
import type { CartInfo, CartSummary } from '@/features/basket/state/headerCart';
import { unitsIn } from '../../business/basket';
import { findCart, makeCart, mergeCarts } from '../../world';
import { type Asked, onlyOwn } from './answers';

const lost = (c: Context) =>
  c.json({ errors: [{ type: 'CartError', reason: 'notFound', message: 'Cart not found.' }] }, 400);

export const carts = new Hono<Asked>()
  .use(onlyOwn)
  .post('/', (c) => {
    const { concept, shopper } = c.var;
    const guid = c.req.query('toMergeCartGuid');
    const guestCart = guid && findCart(concept, { guid });
    if (guid && !guestCart) return lost(c);
    const cart = findCart(concept, { owner: shopper }) ?? makeCart(concept, shopper);
    if (guestCart) mergeCarts(guestCart, cart);
    return c.json<CartInfo>({ code: cart.code, guid: cart.guid });
  })
  .get('/:id/entry-count', (c) => {
    const { concept, shopper } = c.var;
    const id = c.req.param('id');
    const cart = findCart(concept, { guid: id, owner: shopper });
    if (!cart || (shopper && cart.code !== id)) return lost(c);
    return c.json<CartSummary>({ code: cart.code, guid: cart.guid, totalUnitCount: unitsIn(cart.entries) });
  });
