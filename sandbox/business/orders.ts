/** From a basket to an order. */
import type { Order, Shopper } from '../shoppers';
import { type Cart, world } from '../world';
import { sumsOf, toPaisa } from './basket';
import { sharesOf } from './giftCards';
import { buyerOf } from './membership';
import { POINT } from './payment';

export const sumsOfOrder = (order: Order) => sumsOf(order.entries, order.buyer, order);

/** Known before the order is placed, and always the same: a cart gives one order. */
export const orderCodeOf = ({ code }: Cart) => `5${code}`;

export function placeOrder(cart: Cart, shopper: Shopper) {
  const { guid: _, owner: __, ...content } = cart;
  const { isEmployee, memberOf } = buyerOf(cart.entries, shopper) ?? shopper;
  const order: Order = {
    ...content,
    code: orderCodeOf(cart),
    buyer: { isEmployee, memberOf },
    daysAgo: 0,
    status: 'Packed',
  };
  const { points, credit, giftCards } = sumsOfOrder(order);
  shopper.loyalty.points -= Math.round(points / POINT);
  shopper.credit = toPaisa(shopper.credit - credit);
  for (const { number, share } of sharesOf(order.paidWith?.giftCards, giftCards)) {
    const card = world.giftCards.find((one) => one.number === number);
    if (card) card.balance = toPaisa(card.balance - share);
  }
  shopper.memberOf = memberOf;
  shopper.orders.unshift(order);
  world.carts.splice(world.carts.indexOf(cart), 1);
  return order;
}

export const findOrder = (code: string, shopper?: Shopper) =>
  shopper?.orders.find((order) => order.code === code);
