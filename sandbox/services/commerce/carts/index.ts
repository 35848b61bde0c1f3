/** The carts of guests and signed-in shoppers. */
import { type Context, Hono } from 'hono';
import type { AddToBasketAnswer } from '@/features/basket/state/addToBasket';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import type { CartInfo, CartSummary } from '@/features/basket/state/headerCart';
import { change, unitsIn } from '../../../business/basket';
import type { Receiver } from '../../../shoppers';
import { type Cart, findCart, makeCart, mergeCarts } from '../../../world';
import { type Asked, onlyOwn, refusal } from '../answers';
import { cartRecord } from './record';

type OfCart = Context<Asked, '/:id'>;

const lost = (c: Context) =>
  c.json({ errors: [{ type: 'CartError', reason: 'notFound', message: 'Cart not found.' }] }, 400);

/** For resources of one cart. A guest's goes by its guid; a shopper's by its code, and some requests say the guid. */
const of = (answer: (cart: Cart, c: OfCart) => Response | Promise<Response>) => (c: OfCart) => {
  const { concept, shopper } = c.var;
  const { id } = c.req.param();
  const cart = findCart(concept, { guid: id, owner: shopper });
  return cart && (cart.guid === id || (shopper && cart.code === id)) ? answer(cart, c) : lost(c);
};

const REFUSALS = {
  unknown: ['UnknownIdentifierError', 'No such product'],
  'sold out': ['InsufficientStockError', 'The product is out of stock'],
  limit: ['CommerceCartModificationError', 'The most that one order may hold is in the cart already'],
} as const;

function add(cart: Cart, c: OfCart, receiver?: Receiver) {
  const { code = '', qty = '1' } = c.req.query();
  const quantity = Number(qty);
  if (!Number.isInteger(quantity) || quantity < 1)
    return refusal(c, 400, 'ValidationError', 'Invalid quantity');
  const problem = change(cart, code, quantity, receiver);
  if (problem) {
    const [type, message] = REFUSALS[problem];
    return refusal(c, 400, type, message);
  }
  const entries = cart.entries.map((entry) => ({ productCode: entry.code, quantity: entry.quantity }));
  return c.json<AddToBasketAnswer>({ statusCode: 'success', productsQuantity: { entries } });
}

async function addGiftCard(cart: Cart, c: OfCart) {
  const { receiverName, receiverEmail, receiverMobileNo, receiverMessage } =
    await c.req.json<Record<string, string | undefined>>();
  if (!receiverName || !receiverEmail) return refusal(c, 400, 'ValidationError', 'Whom is it for?');
  return add(cart, c, {
    name: receiverName,
    email: receiverEmail,
    mobile: receiverMobileNo ?? '',
    message: receiverMessage ?? '',
  });
}

export const carts = new Hono<Asked>()
  .use(onlyOwn)
  .post('/', (c) => {
    const { concept, shopper } = c.var;
    const guid = c.req.query('toMergeCartGuid');
    const guestCart = guid && findCart(concept, { guid });
    if (guid && !guestCart) return lost(c);
    const cart = findCart(concept, { owner: shopper }) ?? makeCart(concept, shopper);
    if (!guestCart) return c.json<CartInfo>({ code: cart.code, guid: cart.guid });
    mergeCarts(guestCart, cart);
    return c.json<CartAnswer>(cartRecord(cart));
  })
  .get(
    '/:id',
    of((cart, c) => c.json<CartAnswer>(cartRecord(cart))),
  )
  .get(
    '/:id/entry-count',
    of(({ code, guid, entries }, c) => c.json<CartSummary>({ code, guid, totalUnitCount: unitsIn(entries) })),
  )
  .post(
    '/:id/entries',
    of((cart, c) => add(cart, c)),
  )
  .post('/:id/giftcard/entries', of(addGiftCard));
