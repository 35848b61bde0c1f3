/** Basket, checkout and order confirmation. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { selectedAddress } from '../../business/addresses';
import { change, linesOf, mostOf, sumsOf } from '../../business/basket';
import { findOrder, placeOrder } from '../../business/orders';
import { ON_DELIVERY } from '../../business/payment';
import type { Cart } from '../../world';
import { site, sitePath } from './address';
import { page } from './layout';
import { addressCard, lineList, orderLines, sumList } from './orders';
import { empty, missing } from './parts';
import { ownCart, type Visit } from './visit';

const sums = (cart: Cart, { shop, shopper }: Visit['Variables']) =>
  sumList(sumsOf(cart.entries, shopper, cart), shop);

function basket(c: Context<Visit>) {
  const { shop, shopper, cart } = c.var;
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
    ${lineList(
      shop,
      linesOf(cart.entries, shopper),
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
  const address = selectedAddress(shopper, cart.pincode);
  return page(
    c,
    'Checkout',
    html`<div class="plain"><h1>Almost yours</h1>
    ${
      address
        ? addressCard(address)
        : html`<p class="card"><b>No address yet</b>We will call you and ask for it.</p>`
    }
    ${lineList(shop, linesOf(cart.entries, shopper))}${sums({ ...cart, payMode: ON_DELIVERY }, c.var)}
    <form method="post" action="${site(shop, '/newCheckout')}"><button class="button" style="width:100%">Place order, pay on delivery</button></form></div>`,
  );
}

function order(c: Context<Visit>) {
  const { shop, shopper, cart } = c.var;
  if (!shopper || !cart?.entries.length) return c.redirect(site(shop, '/cart'), 303);
  Object.assign(cart, { address: selectedAddress(shopper, cart.pincode), payMode: ON_DELIVERY });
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
    <div class="plain">${orderLines(shop, order)}</div>`,
  );
}

export const shopping = new Hono<Visit>()
  .get('/cart', basket)
  .post('/cart', changeBasket)
  .get('/newCheckout', checkout)
  .post('/newCheckout', order)
  .get('/orderConfirmation/:code', confirmation);
