/** Basket, checkout and order confirmation. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { findProduct } from '../../catalogue';
import { priceFor } from '../../catalogue/prices';
import { productPath } from '../../catalogue/products';
import type { Entry, Order, Shopper } from '../../shoppers';
import { site, sitePath } from './address';
import { type Html, page } from './layout';
import { empty, missing, photo, rupees } from './parts';
import { ownCart, type Visit } from './visit';

const MOST = 5;
const FREE_FROM = 999;
const DELIVERY = 49;

/** Basket entries with their products and what this shopper pays; a code that the catalogue lost is left out. */
const linesOf = (entries: readonly Entry[], shopper?: Shopper) =>
  entries.flatMap(({ code, quantity }) => {
    const product = findProduct(code);
    const size = product?.sizes.find((one) => one.code === code);
    if (!product || !size) return [];
    return [{ product, size, quantity, price: priceFor(product, shopper) }];
  });

export function totalsOf(entries: readonly Entry[], shopper?: Shopper) {
  const lines = linesOf(entries, shopper);
  const sum = lines.reduce((total, { price, quantity }) => total + price * quantity, 0);
  const before = lines.reduce((total, { product, quantity }) => total + product.wasPrice * quantity, 0);
  const delivery = sum >= FREE_FROM ? 0 : DELIVERY;
  return { before, saved: before - sum, delivery, total: sum + delivery };
}

const sums = (entries: readonly Entry[], shopper?: Shopper) => {
  const { before, saved, delivery, total } = totalsOf(entries, shopper);
  return html`<dl class="sums">
    <dt>Price</dt><dd>${rupees(before)}</dd>
    ${saved ? html`<dt>Savings</dt><dd class="off">−${rupees(saved)}</dd>` : ''}
    <dt>Delivery</dt><dd>${delivery ? rupees(delivery) : 'Free'}</dd>
    <dt class="total">Total</dt><dd class="total">${rupees(total)}</dd>
  </dl>`;
};

export const orderLines = (
  c: Context<Visit>,
  entries: readonly Entry[],
  below: (line: ReturnType<typeof linesOf>[number]) => Html | string = () => '',
) => {
  const { shop, shopper } = c.var;
  return html`<ul class="lines">${linesOf(entries, shopper).map((line) => {
    const { product, size, quantity, price } = line;
    return html`<li>
      <a href="${site(shop, productPath(product))}">${photo(product, shop)}</a>
      <div>
        <a href="${site(shop, productPath(product))}"><b>${product.brand}</b>${product.name}</a>
        <p class="quiet-text">${product.colour}${product.sizes.length > 1 ? `, ${size.size}` : ''}, ${quantity} × ${rupees(price)}</p>
        ${below(line)}
      </div></li>`;
  })}</ul>`;
};

function basket(c: Context<Visit>) {
  const { shop, cart } = c.var;
  if (!cart?.entries.length) {
    return page(
      c,
      'Basket',
      empty(shop, 'basket', 'Your basket is light', 'Good things are one search away.', 'Start shopping'),
    );
  }
  return page(
    c,
    'Basket',
    html`<div class="plain"><h1>Basket</h1>
    ${orderLines(
      c,
      cart.entries,
      ({ size, quantity }) => html`<form class="row" method="post" action="${site(shop, '/cart')}">
        <input type="hidden" name="code" value="${size.code}">
        <button class="link" name="change" value="-1">${quantity > 1 ? 'One less' : 'Remove'}</button>
        <button class="link" name="change" value="1" ${quantity < Math.min(MOST, size.stock) ? '' : 'disabled'}>One more</button>
      </form>`,
    )}
    ${sums(cart.entries, c.var.shopper)}
    <a class="button" href="${site(shop, '/newCheckout')}">Check out</a></div>`,
  );
}

async function changeBasket(c: Context<Visit>) {
  const { code, change = '1', back = '/cart' } = await c.req.parseBody<Record<string, string>>();
  const [line] = linesOf([{ code: code ?? '', quantity: 0 }]);
  if (!line) return missing(c);
  const { entries } = ownCart(c);
  const entry = entries.find((one) => one.code === code) ?? { code: line.size.code, quantity: 0 };
  if (!entries.includes(entry)) entries.push(entry);
  entry.quantity = Math.min(entry.quantity + Math.sign(Number(change)), MOST, line.size.stock);
  if (entry.quantity < 1) entries.splice(entries.indexOf(entry), 1);
  return c.redirect(sitePath(c.var.shop, `/in/en${back}`) ?? site(c.var.shop, '/cart'), 303);
}

function checkout(c: Context<Visit>) {
  const { shop, shopper, cart } = c.var;
  if (!cart?.entries.length) return c.redirect(site(shop, '/cart'));
  if (!shopper) return c.redirect(site(shop, '/login?next=/newCheckout'));
  const address = shopper.addresses.find(({ defaultAddress }) => defaultAddress);
  return page(
    c,
    'Checkout',
    html`<div class="plain"><h1>Almost yours</h1>
    ${
      address
        ? html`<p class="card"><b>${address.firstName} ${address.lastName}</b>${address.line1}, ${address.line2}, ${address.town} ${address.postalCode}</p>`
        : html`<p class="card"><b>Collect in store</b>We have no address of yours, so your things will wait at the nearest store.</p>`
    }
    ${orderLines(c, cart.entries)}${sums(cart.entries, c.var.shopper)}
    <form method="post" action="${site(shop, '/newCheckout')}"><button class="button" style="width:100%">Place order, pay on delivery</button></form></div>`,
  );
}

function placeOrder(c: Context<Visit>) {
  const { shop, shopper, cart } = c.var;
  if (!shopper || !cart?.entries.length) return c.redirect(site(shop, '/cart'), 303);
  const order: Order = {
    code: `${cart.code}${shopper.orders.length + 1}`,
    concept: shop.concept,
    daysAgo: 0,
    status: 'Packed',
    entries: cart.entries.splice(0),
  };
  shopper.orders.unshift(order);
  return c.redirect(site(shop, `/orderConfirmation/${order.code}`), 303);
}

function confirmation(c: Context<Visit>) {
  const { shop, shopper } = c.var;
  const order = shopper?.orders.find(({ code }) => code === c.req.param('code'));
  if (!order) return missing(c);
  return page(
    c,
    'Thank you',
    html`${empty(shop, 'gift', `Thank you, ${shopper?.firstName}`, `Order ${order.code} is being packed.`, 'See your orders', '/my-account/orders')}
    <div class="plain">${orderLines(c, order.entries)}</div>`,
  );
}

export const shopping = new Hono<Visit>()
  .get('/cart', basket)
  .post('/cart', changeBasket)
  .get('/newCheckout', checkout)
  .post('/newCheckout', placeOrder)
  .get('/orderConfirmation/:code', confirmation);
