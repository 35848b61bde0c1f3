/**
 * Payments through a bank. The order is placed when the bank approves the payment, even if the app never receives the
 * result.
 */
import { type Cart, sandboxData } from '../sandboxData';
import type { Transaction } from '../shoppers';
import { calculateTotals } from './basket';
import { getOrderCode, placeOrder } from './orders';

/** Calculates the amount to pay. It depends on the payment method and the bank offer. */
const calculateAmount = (cart: Cart, terms: Omit<Transaction, 'amount'>) =>
  calculateTotals(cart.entries, cart.owner, { ...cart, ...terms }).total;

/** Starts a payment for the cart. It replaces an earlier payment that wasn't approved. */
export function startTransaction(cart: Cart, payMode: string, payLater?: string): Transaction {
  const terms = { payMode, bankOfferKey: cart.bankOfferKey };
  cart.transaction = { ...terms, payLater, amount: calculateAmount(cart, terms) };
  return cart.transaction;
}

/** Finds a payment by the code of its order, which is known before the order is placed. */
export function findTransaction(orderCode: string) {
  const order = sandboxData.shoppers.flatMap(({ orders }) => orders).find(({ code }) => code === orderCode);
  const cart = sandboxData.carts.find((cart) => getOrderCode(cart) === orderCode);
  const { transaction, concept } = order ?? cart ?? {};
  return transaction && concept && { ...transaction, concept, cart, isPaid: Boolean(order) };
}

/**
 * Approves a payment and places its order, unless the order has already been placed. Returns whether the order is paid.
 * Refuses the payment if the amount that the shopper saw is no longer the cart's total.
 */
export function approvePaymentAndPlaceOrder(orderCode: string, shownAmount: number) {
  const transaction = findTransaction(orderCode);
  if (!transaction) return false;
  if (transaction.isPaid) return true;
  const { cart, payMode, bankOfferKey, payLater, amount } = transaction;
  const shopper = cart?.owner;
  if (!shopper) return false;
  const terms = { payMode, bankOfferKey };
  const isAmountCurrent = shownAmount === amount && calculateAmount(cart, terms) === amount;
  if (!isAmountCurrent) return false;
  if (payLater && !shopper.payLater.includes(payLater)) shopper.payLater.push(payLater);
  placeOrder(Object.assign(cart, terms), shopper);
  return true;
}
