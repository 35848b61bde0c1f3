/** Placing and finding orders. */
import { isRegularProduct } from '../catalogue/products';
import { type Cart, sandboxData } from '../sandboxData';
import { createLoyaltyCardNumber, type Order, type Shopper } from '../shoppers';
import { calculateTotals, createLines, roundToPaisa } from './basket';
import { estimateDelivery, formatLongDate } from './delivery';
import { splitAmongGiftCards } from './giftCards';
import { addMembershipsFromCart } from './membership';
import { toPoints } from './payment';
import { getEarnedPoints } from './prices';

export const calculateOrderTotals = (order: Order) => calculateTotals(order.entries, order.buyer, order);

/** Returns the code that the cart's order will have: the cart's own code with a 5 in front. */
export const getOrderCode = ({ code }: Cart) => `5${code}`;

/** Returns the delivery date of the cart's parcels. Returns undefined if nothing is delivered as a parcel. */
function estimateParcelDate({ entries, address, isCollected }: Cart) {
  if (!address || isCollected) return undefined;
  const hasParcels = createLines(entries).some(
    ({ product }) => isRegularProduct(product) && !product.special.vanDelivery,
  );
  return hasParcels ? estimateDelivery(address.postalCode).date : undefined;
}

/** Describes when an order arrives, such as "by Sat, 25 Jan". Returns an empty text if the order isn't on its way. */
export function describeArrival({ status, expectedDate, slot }: Order) {
  if (status === 'Out for delivery') return 'today';
  if (status !== 'Packed') return '';
  return [expectedDate && `by ${expectedDate}`, slot && `by van on ${formatLongDate(slot.date)}`]
    .filter(Boolean)
    .join(' and ');
}

/** Turns a cart into an order. Updates the shopper's points, credit, gift cards and memberships. */
export function placeOrder(cart: Cart, shopper: Shopper) {
  // An order doesn't need its owner, because it is stored in the shopper's `orders`. The guid only identifies the cart.
  const { guid: _, owner: __, ...checkout } = cart;
  const { isEmployee, memberOf } = addMembershipsFromCart(cart.entries, shopper) ?? shopper;
  const order: Order = {
    ...checkout,
    code: getOrderCode(cart),
    buyer: { isEmployee, memberOf },
    daysAgo: 0,
    expectedDate: estimateParcelDate(cart),
    status: 'Packed',
  };
  const { points, credit, giftCards, total } = calculateOrderTotals(order);
  shopper.loyalty.points += getEarnedPoints(total) - toPoints(points);
  // Shoppers without a loyalty card get one with their first order.
  shopper.loyalty.cardNumber ||= createLoyaltyCardNumber(shopper.customerPK);
  shopper.credit = roundToPaisa(shopper.credit - credit);
  for (const { number, share } of splitAmongGiftCards(order.paidWith?.giftCards, giftCards)) {
    const card = sandboxData.giftCards.find((giftCard) => giftCard.number === number);
    if (card) card.balance = roundToPaisa(card.balance - share);
  }
  shopper.memberOf = memberOf;
  shopper.orders.unshift(order);
  sandboxData.carts.splice(sandboxData.carts.indexOf(cart), 1);
  return order;
}

export const findOrder = (code: string, shopper?: Shopper) =>
  shopper?.orders.find((order) => order.code === code);
