/** From a basket to an order. */
import type { Order, Shopper } from '../shoppers';
import type { Cart } from '../world';
import { buyerOf } from './membership';

export function placeOrder(cart: Cart, shopper: Shopper) {
  shopper.memberOf = buyerOf(cart.entries, shopper)?.memberOf ?? [];
  const { concept, pincode, vouchers, paidWith, onDelivery, isCollected } = cart;
  const order: Order = {
    code: `${cart.code}${shopper.orders.length + 1}`,
    daysAgo: 0,
    status: 'Packed',
    ...{ concept, pincode, vouchers, paidWith, onDelivery, isCollected },
    entries: cart.entries.splice(0),
  };
  Object.assign(cart, {
    vouchers: undefined,
    paidWith: undefined,
    onDelivery: undefined,
    isCollected: undefined,
  });
  shopper.orders.unshift(order);
  return order;
}

export const findOrder = (code: string, shopper?: Shopper) =>
  shopper?.orders.find((order) => order.code === code);
