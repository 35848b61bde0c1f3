/** From PAY NOW to the order's confirmation. */
import { Hono } from 'hono';
import type { ConfirmedOrderRecord } from '@/features/payment/state/orderConfirmation';
import { linesOf, sumsOf } from '../../../business/basket';
import { isVanFree } from '../../../business/delivery';
import { findOrder, placeOrder } from '../../../business/orders';
import { ON_DELIVERY } from '../../../business/payment';
import { isGoods } from '../../../catalogue/products';
import { type Cart, cartNamed, letHappen } from '../../../world';
import { type Asked, noCart, type Own, refusal } from '../answers';
import { payModesFor } from '../carts/payModes';
import { checked, NO_VAN } from '../carts/shipping';
import { orderRecord } from './order';

function problemsWith(cart: Cart) {
  const { entries, owner, address, isCollected, payMode } = cart;
  const isPaid = !sumsOf(entries, owner, cart).total;
  const isOpen = payModesFor(cart).some(({ code, enabled }) => enabled && code === payMode);
  const isSent = !isCollected && linesOf(entries).some(({ product }) => isGoods(product));
  return [
    ...(isSent && !address ? ['cart.delivery.address.missing'] : []),
    ...(isSent && address && !isVanFree(cart) ? [NO_VAN] : []),
    ...(isPaid || (isOpen && payMode === ON_DELIVERY) ? [] : ['cart.paymentmode.missing']),
  ];
}

/** An order that is paid at the door, or paid for already, is placed at once. */
export async function prepare(c: Own) {
  const { concept, shopper } = c.var;
  const { cartId } = await c.req.json<{ cartId: string }>();
  letHappen(c.req.path, concept, shopper);
  const cart = cartNamed(cartId, concept, shopper);
  if (!cart) return noCart(c);
  const { cartValidationResponse } = checked(cart, problemsWith(cart));
  if (cartValidationResponse) return c.json({ cartValidationResponse });
  return c.json({ transaction: { code: placeOrder(cart, shopper).code } });
}

export const payments = new Hono<Asked>().post('/processConfirmedPayment', async (c) => {
  const { shopper } = c.var;
  const order = findOrder(new URLSearchParams(await c.req.text()).get('transactionId') ?? '', shopper);
  return shopper && order
    ? c.json<ConfirmedOrderRecord>(orderRecord(order, shopper))
    : refusal(c, 400, 'PaymentError', 'This order has not been paid');
});
