/** Payments by way of a bank: its approval makes the order, whether or not the app hears of it. */
import type { Transaction } from '../shoppers';
import { type Cart, world } from '../world';
import { sumsOf } from './basket';
import { findOrder, orderCodeOf, placeOrder } from './orders';

const asAsked = (cart: Cart, { payMode }: Pick<Transaction, 'payMode'>) => ({ ...cart, payMode });
const amountOf = (cart: Cart) => sumsOf(cart.entries, cart.owner, cart).total;

/** A cart has one transaction; the latest counts. */
export function askBank(cart: Cart, payMode: string): Transaction {
  cart.transaction = { payMode, amount: amountOf(asAsked(cart, { payMode })) };
  return cart.transaction;
}

/** By the code that the order has, or will have. */
export function findTransaction(code: string) {
  const order = world.shoppers.map((shopper) => findOrder(code, shopper)).find((one) => one);
  const cart = world.carts.find((one) => orderCodeOf(one) === code);
  const { transaction, concept } = order ?? cart ?? {};
  return transaction && concept && { ...transaction, concept, cart, isPaid: Boolean(order) };
}

/** Pays once, however often it is asked, and never another sum than the shopper saw and the order comes to now. */
export function approve(code: string, seen: number) {
  const found = findTransaction(code);
  if (!found || found.isPaid) return Boolean(found);
  const { cart, payMode, amount } = found;
  if (!cart?.owner || seen !== amount || amountOf(asAsked(cart, { payMode })) !== amount) return false;
  placeOrder(Object.assign(cart, { payMode }), cart.owner);
  return true;
}
