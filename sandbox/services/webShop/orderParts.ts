/** Renders orders, and the parts that they share with the basket and the checkout: products, addresses and totals. */
import type { Context } from 'hono';
import { html } from 'hono/html';
import { type calculateTotals, createLines, type Line } from '../../business/basket';
import { formatDateFromToday, formatLongDate, getAllStores } from '../../business/delivery';
import { calculateOrderTotals, describeArrival, findOrder } from '../../business/orders';
import { getProductPath } from '../../catalogue/products';
import type { Address, Order, Shopper } from '../../shoppers';
import type { Shop } from '../../shops';
import { formatRupees } from '../commerce/products/price';
import { renderProductImage, showNotFound } from './components';
import { type Html, renderPage } from './layout';
import { toPagePath } from './paths';
import type { WebShopEnv } from './visitor';

/** Renders the totals of a basket or an order. Omits discounts of zero, and charges that don't apply. */
export function renderTotals(
  { total, ...amounts }: ReturnType<typeof calculateTotals>,
  { membershipName }: Shop,
) {
  const renderDeduction = (label: string, amount: number) =>
    amount ? html`<dt>${label}</dt><dd class="off">−${formatRupees(amount)}</dd>` : '';
  const renderCharge = (label: string, amount?: number) =>
    amount === undefined ? '' : html`<dt>${label}</dt><dd>${amount ? formatRupees(amount) : 'Free'}</dd>`;
  return html`<dl class="totals">
    <dt>Price</dt><dd>${formatRupees(amounts.mrp)}</dd>
    ${renderDeduction('Savings', amounts.discounts)}
    ${renderDeduction('Vouchers', amounts.vouchers)}
    ${renderDeduction(`Savings with ${membershipName}`, amounts.memberDiscount + amounts.memberVouchers)}
    ${renderDeduction('Reward points', amounts.points)}
    ${renderDeduction('Credit', amounts.credit)}
    ${renderDeduction('Gift cards', amounts.giftCards)}
    ${renderDeduction('Card offer', amounts.bankOffer)}
    ${amounts.payOnDeliveryFee ? renderCharge('Payment on delivery', amounts.payOnDeliveryFee) : ''}
    ${renderCharge('Delivery', amounts.parcelCharge)}
    ${renderCharge('Furniture delivery', amounts.vanCharge)}
    ${renderCharge('Platform fee', amounts.platformFee)}
    <dt class="total">Total</dt><dd class="total">${formatRupees(total)}</dd>
  </dl>`;
}

/** Renders the products of a basket or an order, each in a row of its own. `renderActions` adds buttons to the rows. */
export const renderLines = (
  shop: Shop,
  lines: readonly Line[],
  renderActions: (line: Line) => Html | string = () => '',
) =>
  html`<ul class="lines">${lines.map((line) => {
    const { product, size, quantity, price, receiver } = line;
    const details = [
      product.colour,
      product.sizes.length > 1 && size.size,
      `${quantity} × ${formatRupees(price.value)}`,
      receiver && `for ${receiver.name}`,
    ];
    return html`<li>
      <a href="${toPagePath(shop, getProductPath(product))}">${renderProductImage(product, shop)}</a>
      <div>
        <a href="${toPagePath(shop, getProductPath(product))}"><b>${product.brand}</b>${product.name}</a>
        <p class="quiet-text">${details.filter(Boolean).join(', ')}</p>
        ${renderActions(line)}
      </div></li>`;
  })}</ul>`;

export const renderOrderLines = (shop: Shop, { entries, buyer }: Order) =>
  renderLines(shop, createLines(entries, buyer));

export const renderAddress = (
  { firstName, lastName, line1, line2, town, region, postalCode, cellphone }: Address,
  note = '',
) =>
  html`<p class="card"><b>${firstName} ${lastName}${note}</b>${line1}, ${line2}<br>${town}, ${region.name} ${postalCode}<br>${cellphone}</p>`;

function renderOrderStatus(order: Order) {
  const arrival = describeArrival(order);
  const ordered = formatDateFromToday(-order.daysAgo, { day: 'numeric', month: 'long' });
  return html`<div class="row" style="justify-content:space-between"><b>${order.status}</b><span class="quiet-text">Ordered ${ordered}</span></div>
    ${arrival ? html`<p>Arriving ${arrival}</p>` : ''}`;
}

export function renderOrderHistory({ orders }: Shopper, { var: { shop } }: Context<WebShopEnv>) {
  const shopOrders = orders.filter(({ concept }) => concept === shop.concept);
  return shopOrders.length
    ? html`${shopOrders.map(
        (order) => html`<article class="card">${renderOrderStatus(order)}
          ${renderOrderLines(shop, order)}<div class="row" style="justify-content:space-between"><a class="link" href="${toPagePath(shop, `/my-account/order/${order.code}`)}">Order ${order.code}</a>${formatRupees(calculateOrderTotals(order).total)}</div></article>`,
      )}`
    : html`<p>You have no orders yet.</p>`;
}

function renderDestination({ address, slot, isCollected, pickupStoreCode, concept }: Order) {
  const store = isCollected && getAllStores(concept).find(({ code }) => code === pickupStoreCode);
  if (store) {
    return html`<p class="card"><b>Collect from ${store.name}</b>${store.address}<br>${store.hours}</p>`;
  }
  // The van always arrives between a time in the morning and 12:00.
  const vanDelivery =
    slot &&
    html`<p>Furniture delivery on ${formatLongDate(slot.date)}, ${slot.startTime} am to ${slot.endTime} pm.</p>`;
  return html`${address ? renderAddress(address) : ''}${vanDelivery ?? ''}`;
}

export function showOrder(shopper: Shopper, c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const order = findOrder(c.req.param('code') ?? '', shopper);
  if (order?.concept !== shop.concept) return showNotFound(c);
  return renderPage(
    c,
    `Order ${order.code}`,
    html`<div class="plain"><h1>Order ${order.code}</h1>${renderOrderStatus(order)}
    ${renderOrderLines(shop, order)}${renderDestination(order)}${renderTotals(calculateOrderTotals(order), shop)}</div>`,
  );
}
