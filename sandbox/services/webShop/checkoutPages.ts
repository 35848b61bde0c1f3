/** Basket, checkout and order confirmation. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { selectedAddress } from '../../business/addresses';
import { change, linesOf, mostOf, sumsOf } from '../../business/basket';
import { findOrder, placeOrder } from '../../business/orders';
import { ON_DELIVERY } from '../../business/payment';
import type { Cart } from '../../world';
import { renderEmptyState, showNotFound } from './components';
import { renderPage } from './layout';
import { renderAddress, renderLines, renderOrderLines, renderTotals } from './orderParts';
import { toPagePath, toSafeRedirect } from './paths';
import { getOrCreateCart, type WebShopEnv } from './visitor';

const renderCartTotals = (cart: Cart, { shop, shopper }: WebShopEnv['Variables']) =>
  renderTotals(sumsOf(cart.entries, shopper, cart), shop);

function showBasket(c: Context<WebShopEnv>) {
  const { shop, shopper, cart } = c.var;
  if (!cart?.entries.length) {
    return renderPage(
      c,
      'Basket',
      renderEmptyState(
        shop,
        'basket',
        'Your basket is light',
        'Good things are one search away.',
        'Start shopping',
      ),
    );
  }
  return renderPage(
    c,
    'Basket',
    html`<div class="plain"><h1>Basket</h1>
    ${renderLines(
      shop,
      linesOf(cart.entries, shopper),
      (line) => html`<form class="row" method="post" action="${toPagePath(shop, '/cart')}">
        <input type="hidden" name="code" value="${line.size.code}">
        <button class="link" name="change" value="-1">${line.quantity > 1 ? 'One less' : 'Remove'}</button>
        <button class="link" name="change" value="1" ${line.quantity < mostOf(line) ? '' : 'disabled'}>One more</button>
      </form>`,
    )}
    ${renderCartTotals(cart, c.var)}
    <a class="button" href="${toPagePath(shop, '/newCheckout')}">Check out</a></div>`,
  );
}

async function updateBasket(c: Context<WebShopEnv>) {
  const { code = '', change: by = '1', back = '/cart' } = await c.req.parseBody<Record<string, string>>();
  if (!linesOf([{ code, quantity: 1 }]).length) return showNotFound(c);
  change(getOrCreateCart(c), code, Math.sign(Number(by)));
  return c.redirect(toSafeRedirect(c.var.shop, `/in/en${back}`) ?? toPagePath(c.var.shop, '/cart'), 303);
}

function showCheckout(c: Context<WebShopEnv>) {
  const { shop, shopper, cart } = c.var;
  if (!cart?.entries.length) return c.redirect(toPagePath(shop, '/cart'));
  if (!shopper) return c.redirect(toPagePath(shop, '/login?next=/newCheckout'));
  const address = selectedAddress(shopper, cart.pincode);
  return renderPage(
    c,
    'Checkout',
    html`<div class="plain"><h1>Almost yours</h1>
    ${
      address
        ? renderAddress(address)
        : html`<p class="card"><b>No address yet</b>We will call you and ask for it.</p>`
    }
    ${renderLines(shop, linesOf(cart.entries, shopper))}${renderCartTotals({ ...cart, payMode: ON_DELIVERY }, c.var)}
    <form method="post" action="${toPagePath(shop, '/newCheckout')}"><button class="button" style="width:100%">Place order, pay on delivery</button></form></div>`,
  );
}

function submitOrder(c: Context<WebShopEnv>) {
  const { shop, shopper, cart } = c.var;
  if (!shopper || !cart?.entries.length) return c.redirect(toPagePath(shop, '/cart'), 303);
  Object.assign(cart, { address: selectedAddress(shopper, cart.pincode), payMode: ON_DELIVERY });
  return c.redirect(toPagePath(shop, `/orderConfirmation/${placeOrder(cart, shopper).code}`), 303);
}

function showConfirmation(c: Context<WebShopEnv>) {
  const { shop, shopper } = c.var;
  const order = findOrder(c.req.param('code') ?? '', shopper);
  if (!order) return showNotFound(c);
  return renderPage(
    c,
    'Thank you',
    html`${renderEmptyState(shop, 'shoppingBags', `Thank you, ${shopper?.firstName}`, `Order ${order.code} is being packed.`, 'See your orders', '/my-account/orders')}
    <div class="plain">${renderOrderLines(shop, order)}</div>`,
  );
}

export const checkoutPages = new Hono<WebShopEnv>()
  .get('/cart', showBasket)
  .post('/cart', updateBasket)
  .get('/newCheckout', showCheckout)
  .post('/newCheckout', submitOrder)
  .get('/orderConfirmation/:code', showConfirmation);
