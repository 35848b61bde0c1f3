/** From a basket to an order. */
import type { Order, Shopper } from '../shoppers';
import type { Cart } from '../world';

export function placeOrder(cart: Cart, shopper: Shopper) {
  const order: Order = {
    code: `${cart.code}${shopper.orders.length + 1}`,
    concept: cart.concept,
    daysAgo: 0,
    status: 'Packed',
    entries: cart.entries.splice(0),
  };
  shopper.orders.unshift(order);
  return order;
}

export const findOrder = (code: string, shopper?: Shopper) =>
  shopper?.orders.find((order) => order.code === code);
