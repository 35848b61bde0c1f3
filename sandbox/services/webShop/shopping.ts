/** Basket, checkout and order confirmation. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { change, type Line, linesOf, mostOf, sumsOf } from '../../business/basket';
import { findOrder, placeOrder } from '../../business/orders';
import { productPath } from '../../catalogue/products';
import type { Entry } from '../../shoppers';
import type { Cart } from '../../world';
import { site, sitePath } from './address';
import { type Html, page } from './layout';
import { empty, missing, photo, rupees } from './parts';
import { ownCart, type Visit } from './visit';

const sums = (cart: Cart, { shop, shopper }: Visit['Variables']) => {
  const { total, ...parts } = sumsOf(cart.entries, shopper, cart);
  const off = (label: string, amount: number) =>
    amount ? html`<dt>${label}</dt><dd class="off">−${rupees(amount)}</dd>` : '';
  const charge = (label: string, amount?: number) =>
    amount === undefined ? '' : html`<dt>${label}</dt><dd>${amount ? rupees(amount) : 'Free'}</dd>`;
  return html`<dl class="sums">
    <dt>Price</dt><dd>${rupees(parts.mrp)}</dd>
    ${off('Savings', parts.discounts)}
    ${off('Vouchers', parts.vouchers)}
    ${off(`Savings with ${shop.programme}`, parts.membership + parts.memberVouchers)}
    ${off('Reward points', parts.points)}
    ${off('Credit', parts.credit)}
    ${off('Gift cards', parts.giftCards)}
    ${charge('Payment on delivery', parts.atTheDoor || undefined)}
    ${charge('Delivery', parts.delivery)}
    ${charge('Furniture delivery', parts.van)}
    ${charge('Platform fee', parts.fee)}
    <dt class="total">Total</dt><dd class="total">${rupees(total)}</dd>
  </dl>`;
};

export const orderLines = (
  c: Context<Visit>,
  entries: readonly Entry[],
  below: (line: Line) => Html | string = () => '',
) => {
  const { shop, shopper } = c.var;
  return html`<ul class="lines">${linesOf(entries, shopper).map((line) => {
    const { product, size, quantity, price, receiver } = line;
    return html`<li>
      <a href="${site(shop, productPath(product))}">${photo(product, shop)}</a>
      <div>
        <a href="${site(shop, productPath(product))}"><b>${product.brand}</b>${product.name}</a>
        <p class="quiet-text">${product.colour}${product.sizes.length > 1 ? `, ${size.size}` : ''}, ${quantity} × ${rupees(price.value)}${receiver ? `, for ${receiver.name}` : ''}</p>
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
      (line) => html`<form class="row" method="post" action="${site(shop, '/cart')}">
        <input type="hidden" name="code" value="${line.size.code}">
        <button class="link" name="change" value="-1">${line.quantity > 1 ? 'One less' : 'Remove'}</button>
        <button class="link" name="change" value="1" ${line.quantity < mostOf(line) ? '' : 'disabled'}>One more</button>
      </form>`,
    )}
    ${sums(cart, c.var)}
    <a class="button" href="${site(shop, '/newCheckout')}">Check out</a></div>`,
  );
}

async function changeBasket(c: Context<Visit>) {
  const { code = '', change: by = '1', back = '/cart' } = await c.req.parseBody<Record<string, string>>();
  if (!linesOf([{ code, quantity: 1 }]).length) return missing(c);
  change(ownCart(c), code, Math.sign(Number(by)));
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
    ${orderLines(c, cart.entries)}${sums(cart, c.var)}
    <form method="post" action="${site(shop, '/newCheckout')}"><button class="button" style="width:100%">Place order, pay on delivery</button></form></div>`,
  );
}

function order(c: Context<Visit>) {
  const { shop, shopper, cart } = c.var;
  if (!shopper || !cart?.entries.length) return c.redirect(site(shop, '/cart'), 303);
  return c.redirect(site(shop, `/orderConfirmation/${placeOrder(cart, shopper).code}`), 303);
}

function confirmation(c: Context<Visit>) {
  const { shop, shopper } = c.var;
  const order = findOrder(c.req.param('code') ?? '', shopper);
  if (!order) return missing(c);
  return page(
    c,
    'Thank you',
    html`${empty(shop, 'shoppingBags', `Thank you, ${shopper?.firstName}`, `Order ${order.code} is being packed.`, 'See your orders', '/my-account/orders')}
    <div class="plain">${orderLines(c, order.entries)}</div>`,
  );
}

export const shopping = new Hono<Visit>()
  .get('/cart', basket)
  .post('/cart', changeBasket)
  .get('/newCheckout', checkout)
  .post('/newCheckout', order)
  .get('/orderConfirmation/:code', confirmation);
