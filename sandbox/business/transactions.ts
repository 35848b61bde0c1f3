/** Payments by way of a bank: its approval makes the order, whether or not the app hears of it. */
import type { Transaction } from '../shoppers';
import { type Cart, world } from '../world';
import { sumsOf } from './basket';
import { findOrder, orderCodeOf, placeOrder } from './orders';

const calculateAmount = (cart: Cart, terms: Omit<Transaction, 'amount'>) =>
  sumsOf(cart.entries, cart.owner, { ...cart, ...terms }).total;

/** A cart has one transaction; the latest counts. */
export function askBank(cart: Cart, payMode: string, payLater?: string): Transaction {
  const terms = { payMode, bankOffer: cart.bankOffer };
  cart.transaction = { ...terms, payLater, amount: calculateAmount(cart, terms) };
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
  const { cart, payMode, bankOffer, payLater, amount } = found;
  const terms = { payMode, bankOffer };
  if (!cart?.owner || seen !== amount || calculateAmount(cart, terms) !== amount) return false;
  if (payLater && !cart.owner.payLater.includes(payLater)) cart.owner.payLater.push(payLater);
  placeOrder(Object.assign(cart, terms), cart.owner);
  return true;
}
