/** The web shop's basket, checkout and order confirmation. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { getSelectedAddress } from '../../business/addresses';
import { calculateTotals, changeQuantityBy, createLines, getMaxQuantity } from '../../business/basket';
import { findOrder, placeOrder } from '../../business/orders';
import { PAY_ON_DELIVERY } from '../../business/payment';
import type { Cart } from '../../sandboxData';
import { renderEmptyState, showNotFound } from './components';
import { renderPage } from './layout';
import { renderAddress, renderLines, renderOrderLines, renderTotals } from './orderParts';
import { toPagePath, toSafeRedirectPath } from './paths';
import { getOrCreateCart, type WebShopEnv } from './visitor';

const renderCartTotals = (cart: Cart, { shop, shopper }: WebShopEnv['Variables']) =>
  renderTotals(calculateTotals(cart.entries, shopper, cart), shop);

function showBasket(c: Context<WebShopEnv>) {
  const { shop, shopper, cart } = c.var;
  if (!cart?.entries.length) {
    const emptyState = renderEmptyState(shop, {
      drawing: 'basket',
      title: 'Your basket is empty',
      text: 'Products that you add will appear here.',
      button: 'Start shopping',
    });
    return renderPage(c, 'Basket', emptyState);
  }
  return renderPage(
    c,
    'Basket',
    html`<div class="plain"><h1>Basket</h1>
    ${renderLines(
      shop,
      createLines(cart.entries, shopper),
      (line) => html`<form class="row" method="post" action="${toPagePath(shop, '/cart')}">
        <input type="hidden" name="code" value="${line.size.code}">
        <button class="link" name="change" value="-1">${line.quantity > 1 ? 'Remove one' : 'Remove'}</button>
        <button class="link" name="change" value="1" ${line.quantity < getMaxQuantity(line) ? '' : 'disabled'}>Add one</button>
      </form>`,
    )}
    ${renderCartTotals(cart, c.var)}
    <a class="button" href="${toPagePath(shop, '/newCheckout')}">Check out</a></div>`,
  );
}

/** Adds or removes one piece of a product, and redirects to the page that contains the form. */
async function updateBasket(c: Context<WebShopEnv>) {
  const form = await c.req.parseBody<Record<string, string>>();
  const { code = '', change = '1', back = '/cart' } = form;
  const isKnownSize = createLines([{ code, quantity: 1 }]).length > 0;
  if (!isKnownSize) return showNotFound(c);
  changeQuantityBy(getOrCreateCart(c), code, Math.sign(Number(change)));
  const returnPath = toSafeRedirectPath(c.var.shop, `/in/en${back}`);
  return c.redirect(returnPath ?? toPagePath(c.var.shop, '/cart'), 303);
}

function showCheckout(c: Context<WebShopEnv>) {
  const { shop, shopper, cart } = c.var;
  if (!cart?.entries.length) return c.redirect(toPagePath(shop, '/cart'));
  if (!shopper) return c.redirect(toPagePath(shop, '/login?next=/newCheckout'));
  const address = getSelectedAddress(shopper, cart.pincode);
  const totals = renderCartTotals({ ...cart, payMode: PAY_ON_DELIVERY }, c.var);
  return renderPage(
    c,
    'Checkout',
    html`<div class="plain"><h1>Checkout</h1>
    ${
      address
        ? renderAddress(address)
        : html`<p class="card"><b>No saved address</b>We will call you to ask for your address.</p>`
    }
    ${renderLines(shop, createLines(cart.entries, shopper))}${totals}
    <form method="post" action="${toPagePath(shop, '/newCheckout')}"><button class="button" style="width:100%">Place order, pay on delivery</button></form></div>`,
  );
}

function submitWebShopOrder(c: Context<WebShopEnv>) {
  const { shop, shopper, cart } = c.var;
  if (!shopper || !cart?.entries.length) return c.redirect(toPagePath(shop, '/cart'), 303);
  Object.assign(cart, { address: getSelectedAddress(shopper, cart.pincode), payMode: PAY_ON_DELIVERY });
  const order = placeOrder(cart, shopper);
  return c.redirect(toPagePath(shop, `/orderConfirmation/${order.code}`), 303);
}

function showConfirmation(c: Context<WebShopEnv>) {
  const { shop, shopper } = c.var;
  const order = findOrder(c.req.param('code') ?? '', shopper);
  if (!order) return showNotFound(c);
  const message = renderEmptyState(shop, {
    drawing: 'shoppingBags',
    title: `Thank you, ${shopper?.firstName}`,
    text: `We are packing your order ${order.code}.`,
    button: 'View your orders',
    path: '/my-account/orders',
  });
  return renderPage(
    c,
    'Thank you',
    html`${message}<div class="plain">${renderOrderLines(shop, order)}</div>`,
  );
}

export const checkoutPages = new Hono<WebShopEnv>()
  .get('/cart', showBasket)
  .post('/cart', updateBasket)
  .get('/newCheckout', showCheckout)
  .post('/newCheckout', submitWebShopOrder)
  .get('/orderConfirmation/:code', showConfirmation);
