/** What was bought: the pages of a shopper's orders, and the lists of things and sums that the basket shows too. */
import type { Context } from 'hono';
import { html } from 'hono/html';
import { type Line, linesOf, type sumsOf } from '../../business/basket';
import { dayIn, dayInWords, storesOf } from '../../business/delivery';
import { arrivalOf, findOrder, sumsOfOrder } from '../../business/orders';
import { productPath } from '../../catalogue/products';
import type { Address, Order, Shopper } from '../../shoppers';
import type { Shop } from '../../shops';
import { formatRupees, renderProductImage, showNotFound } from './components';
import { type Html, renderPage } from './layout';
import { toPagePath } from './paths';
import type { WebShopEnv } from './visitor';

export function renderTotals({ total, ...parts }: ReturnType<typeof sumsOf>, { programme }: Shop) {
  const off = (label: string, amount: number) =>
    amount ? html`<dt>${label}</dt><dd class="off">−${formatRupees(amount)}</dd>` : '';
  const charge = (label: string, amount?: number) =>
    amount === undefined ? '' : html`<dt>${label}</dt><dd>${amount ? formatRupees(amount) : 'Free'}</dd>`;
  return html`<dl class="sums">
    <dt>Price</dt><dd>${formatRupees(parts.mrp)}</dd>
    ${off('Savings', parts.discounts)}
    ${off('Vouchers', parts.vouchers)}
    ${off(`Savings with ${programme}`, parts.membership + parts.memberVouchers)}
    ${off('Reward points', parts.points)}
    ${off('Credit', parts.credit)}
    ${off('Gift cards', parts.giftCards)}
    ${off('Card offer', parts.bankOffer)}
    ${charge('Payment on delivery', parts.atTheDoor || undefined)}
    ${charge('Delivery', parts.delivery)}
    ${charge('Furniture delivery', parts.van)}
    ${charge('Platform fee', parts.fee)}
    <dt class="total">Total</dt><dd class="total">${formatRupees(total)}</dd>
  </dl>`;
}

export const renderLines = (
  shop: Shop,
  lines: readonly Line[],
  below: (line: Line) => Html | string = () => '',
) =>
  html`<ul class="lines">${lines.map((line) => {
    const { product, size, quantity, price, receiver } = line;
    return html`<li>
      <a href="${toPagePath(shop, productPath(product))}">${renderProductImage(product, shop)}</a>
      <div>
        <a href="${toPagePath(shop, productPath(product))}"><b>${product.brand}</b>${product.name}</a>
        <p class="quiet-text">${product.colour}${product.sizes.length > 1 ? `, ${size.size}` : ''}, ${quantity} × ${formatRupees(price.value)}${receiver ? `, for ${receiver.name}` : ''}</p>
        ${below(line)}
      </div></li>`;
  })}</ul>`;

export const renderOrderLines = (shop: Shop, { entries, buyer }: Order) =>
  renderLines(shop, linesOf(entries, buyer));

export const renderAddress = (
  { firstName, lastName, line1, line2, town, region, postalCode, cellphone }: Address,
  note = '',
) =>
  html`<p class="card"><b>${firstName} ${lastName}${note}</b>${line1}, ${line2}<br>${town}, ${region.name} ${postalCode}<br>${cellphone}</p>`;

function renderStatus(order: Order) {
  const arrival = arrivalOf(order);
  const ordered = dayIn(-order.daysAgo, { day: 'numeric', month: 'long' });
  return html`<div class="row" style="justify-content:space-between"><b>${order.status}</b><span class="quiet-text">Ordered ${ordered}</span></div>
    ${arrival ? html`<p>Arriving ${arrival}</p>` : ''}`;
}

export function renderOrderHistory({ orders }: Shopper, { var: { shop } }: Context<WebShopEnv>) {
  const own = orders.filter(({ concept }) => concept === shop.concept);
  return own.length
    ? html`${own.map(
        (order) => html`<article class="card">${renderStatus(order)}
          ${renderOrderLines(shop, order)}<div class="row" style="justify-content:space-between"><a class="link" href="${toPagePath(shop, `/my-account/order/${order.code}`)}">Order ${order.code}</a>${formatRupees(sumsOfOrder(order).total)}</div></article>`,
      )}`
    : html`<p>No orders yet. Your first one will show up here.</p>`;
}

function renderDestination({ address, slot, isCollected, store, concept }: Order) {
  const kept = isCollected && storesOf(concept).find(({ code }) => code === store);
  if (kept) return html`<p class="card"><b>Collect from ${kept.name}</b>${kept.address}<br>${kept.hours}</p>`;
  return html`${address ? renderAddress(address) : ''}${
    slot
      ? html`<p>Our van comes on ${dayInWords(slot.date)}, ${slot.startTime} am to ${slot.endTime} pm.</p>`
      : ''
  }`;
}

export function showOrder(shopper: Shopper, c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const order = findOrder(c.req.param('code') ?? '', shopper);
  if (order?.concept !== shop.concept) return showNotFound(c);
  return renderPage(
    c,
    `Order ${order.code}`,
    html`<div class="plain"><h1>Order ${order.code}</h1>${renderStatus(order)}
    ${renderOrderLines(shop, order)}${renderDestination(order)}${renderTotals(sumsOfOrder(order), shop)}</div>`,
  );
}
