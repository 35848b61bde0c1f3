/** The web shop's sign-in page, and the pages of the shopper's account. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { offersStorePickup } from '../../business/delivery';
import { getStock } from '../../business/stock';
import { findProduct } from '../../catalogue';
import { addCart, findCart, mergeCarts, sandboxData } from '../../sandboxData';
import type { Shopper } from '../../shoppers';
import type { Shop } from '../../shops';
import { issueTokens } from '../../tokens';
import { addAndSendAddress } from '../commerce/addresses';
import { sendError } from '../commerce/http';
import { formatRupees } from '../commerce/products/price';
import { renderEmptyState, renderProductTile, showNotFound } from './components';
import { type Html, renderPage } from './layout';
import { renderAddress, renderOrderHistory, showOrder } from './orderParts';
import { toPagePath, toSafeRedirectPath } from './paths';
import { signIn, signOut, type WebShopEnv } from './visitor';

const renderField = (label: string, name: string, value = '', attributes: Html | string = '') =>
  html`<label class="field">${label}<input name="${name}" value="${value}" ${attributes}></label>`;

/** Title and content of each page at `/my-account/{name}`. */
const ACCOUNT_PAGES: Readonly<
  Record<string, readonly [title: string, renderContent: (shopper: Shopper, c: Context<WebShopEnv>) => Html]>
> = {
  profile: [
    'Profile',
    (shopper, { var: { shop } }) => {
      return html`<form class="plain" style="padding:0" method="post" action="${toPagePath(shop, '/my-account/profile')}">
        ${renderField('First name', 'firstName', shopper.firstName, 'required')}
        ${renderField('Last name', 'lastName', shopper.lastName, 'required')}
        ${renderField('Mobile', 'mobile', shopper.signInMobile, 'disabled')}
        <button class="button">Save</button></form>
      <a class="button quiet" href="${toPagePath(shop, '/SAD/success')}">Delete my account</a>`;
    },
  ],
  orders: ['Orders', renderOrderHistory],
  'address-book': [
    'Address book',
    ({ addresses }) =>
      html`<div class="cards">${addresses.map((address) =>
        renderAddress(address, address.defaultAddress ? ' (default)' : ''),
      )}</div><p class="quiet-text">Addresses that you enter at the checkout are saved here.</p>`,
  ],
  'payment-details': [
    'Payment',
    ({ cards }) =>
      html`${cards.map(
        ({ number, isDebit }) =>
          html`<p class="card"><b>${number}</b>${isDebit ? 'Debit card' : 'Credit card'}</p>`,
      )}<p>This shop is a sandbox. It doesn’t save the cards that you enter.</p>`,
  ],
  'my-credit': [
    'My credit',
    ({
      credit,
    }) => html`<p class="card bright"><b style="font-size:32px">${formatRupees(credit)}</b>to spend on your next order</p>
      <p class="quiet-text">Refunds are added within a day after we receive your return.</p>`,
  ],
  getSubscriptions: [
    'Communications',
    () =>
      html`<p>We send you updates about your orders, and a newsletter on Fridays. You can unsubscribe with the link at the end of each newsletter.</p>`,
  ],
  getReviews: [
    'Reviews',
    ({ orders }, c) =>
      html`<p>Tell other shoppers what you think of your last purchases.</p>${orders
        .filter(({ concept, status }) => concept === c.var.shop.concept && status === 'Delivered')
        .flatMap(({ entries }) => entries)
        .map(({ code }) => {
          const product = findProduct(code);
          return html`<a class="card" href="${toPagePath(c.var.shop, `/webviewreviews/${code}`)}"><b>${product?.name}</b>Write a review</a>`;
        })}`,
  ],
  clickAndCollect: [
    'Click & Collect',
    (_, c) =>
      offersStorePickup(c.var.shop.concept)
        ? html`<p>Order before noon and collect your order after 5 pm at any ${c.var.shop.name} store. Bring the order number. We keep your order for seven days.</p>`
        : html`<p>${c.var.shop.name} delivers all orders to your address. You can’t collect orders from our stores.</p>`,
  ],
  loyalty: [
    'Kelvara Rewards',
    ({ loyalty: { cardNumber, points } }) => {
      return html`<p class="card bright"><b style="font-size:32px">${points.toLocaleString('en-IN')} points</b>${cardNumber ? `Card ${cardNumber}` : 'You get your card with your first order'}</p>
      <p class="quiet-text">You earn a point for every ₹100 that you spend in our four shops. Ten points are worth ₹6.</p>`;
    },
  ],
};

const renderAccountMenu = (shop: Shop) => html`
  <nav class="menu" aria-label="Account">
    <a href="${toPagePath(shop, '/my-account/wishlist')}">Favourites</a>
    ${Object.entries(ACCOUNT_PAGES).map(([path, [title]]) => html`<a href="${toPagePath(shop, `/my-account/${path}`)}">${title}</a>`)}
  </nav>`;

const showAccount = (c: Context<WebShopEnv>) => {
  const { shop, shopper } = c.var;
  if (!shopper) {
    return renderPage(
      c,
      'Account',
      renderEmptyState(shop, {
        drawing: 'letter',
        title: 'Welcome',
        text: 'Sign in to see your orders, favourites and points.',
        button: 'Sign in',
        path: '/login',
      }),
    );
  }
  return renderPage(
    c,
    'Account',
    html`<div class="plain"><h1>Hello, ${shopper.firstName}</h1>${renderAccountMenu(shop)}
    <form method="post" action="${toPagePath(shop, '/logout')}"><button class="link">Sign out</button></form></div>`,
  );
};

/**
 * Passes the signed-in shopper to the handler. Redirects guests to the sign-in page, which brings them back after they
 * have signed in.
 */
const requireSignIn =
  (handle: (shopper: Shopper, c: Context<WebShopEnv>) => Response | Promise<Response>) =>
  (c: Context<WebShopEnv>) => {
    const { shop, shopper } = c.var;
    if (shopper) return handle(shopper, c);
    const next = c.req.path.replace(/^\/in\/en/, '');
    return c.redirect(toPagePath(shop, `/login?${new URLSearchParams({ next })}`), 303);
  };

/**
 * Shows those of the shopper's favourites that this shop sells. Their list of favourites is the same in all four shops.
 */
function showFavourites(shopper: Shopper, c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const products = shopper.wishlist
    .flatMap((code) => findProduct(code) ?? [])
    .filter((favourite) => favourite.concept === shop.concept);
  if (!products.length) {
    return renderPage(
      c,
      'Favourites',
      renderEmptyState(shop, {
        drawing: 'dress',
        title: 'You have no favourites yet',
        text: 'Tap the heart on a product to save it here.',
        button: 'Start shopping',
      }),
    );
  }
  return renderPage(
    c,
    'Favourites',
    html`<div class="head"><h1>Favourites</h1></div><ul class="tiles">${products.map((product) => {
      const availableSize = product.sizes.find(getStock);
      return renderProductTile(
        c.var,
        product,
        html`<form method="post" action="${toPagePath(shop, '/cart')}" data-app-message="addedToCartFromFav">
          <input type="hidden" name="code" value="${availableSize?.code ?? ''}">
          <input type="hidden" name="back" value="/my-account/wishlist">
          <button class="button quiet" style="width:100%;margin-top:8px" ${availableSize ? '' : 'disabled'}>Add to basket</button></form>`,
      );
    })}</ul>`,
  );
}

function describeShopper({ isEmployee, orders }: Shopper) {
  if (isEmployee) return 'Employee';
  return orders.length ? 'Regular customer' : 'New customer';
}

const showSignIn = (c: Context<WebShopEnv>) =>
  renderPage(
    c,
    'Sign in',
    html`<div class="plain"><h1>Sign in</h1>
    <p>This shop is a sandbox. Choose the shopper to sign in as.</p>
    ${sandboxData.shoppers.map(
      (shopper) => html`
      <form method="post" action="${toPagePath(c.var.shop, '/login')}">
        <input type="hidden" name="next" value="${c.req.query('next') ?? ''}">
        <button class="card" name="customer" value="${shopper.customerPK}" style="width:100%;background:#fff;text-align:left;cursor:pointer">
          <b>${shopper.firstName} ${shopper.lastName}</b>${describeShopper(shopper)}</button>
      </form>`,
    )}</div>`,
  );

export const accountPages = new Hono<WebShopEnv>()
  .get('/login', showSignIn)
  .post('/login', async (c) => {
    const { customer, next } = await c.req.parseBody<{ customer?: string; next?: string }>();
    const shopper = sandboxData.shoppers.find(({ customerPK }) => customerPK === customer);
    if (!shopper) return c.redirect(toPagePath(c.var.shop, '/login'), 303);
    signIn(c, issueTokens(shopper).access_token);
    const { cart, shop } = c.var;
    const isGuestCart = cart && !cart.owner;
    if (isGuestCart) {
      mergeCarts(cart, findCart(shop.concept, { owner: shopper }) ?? addCart(shop.concept, shopper));
    }
    const nextPath = toSafeRedirectPath(shop, `/in/en${next || '/my-account'}`);
    return c.redirect(nextPath ?? toPagePath(shop), 303);
  })
  .post('/logout', (c) => {
    signOut(c);
    return c.redirect(toPagePath(c.var.shop), 303);
  })
  // The app opens each page of the web shop through this path, and sends its session as a header. `identifyVisitor` has
  // already stored the session in a cookie, so only the redirect is left to do.
  .get('/hybridwebview', (c) => {
    const redirectPath = toSafeRedirectPath(c.var.shop, c.req.query('redirectUrl') ?? '');
    return redirectPath ? c.redirect(redirectPath) : showNotFound(c);
  })
  .get('/SAD/success', (c) =>
    renderPage(
      c,
      'Account deletion',
      renderEmptyState(c.var.shop, {
        drawing: 'boat',
        title: 'We are sorry to see you go',
        text: 'Your account will be deleted within 14 days. Sign in before then to keep it.',
        button: 'Back to the shop',
      }),
    ),
  )
  .get('/my-account', showAccount)
  .get('/menu', showAccount)
  .get('/my-account/wishlist', requireSignIn(showFavourites))
  .post(
    '/my-account/wishlist',
    requireSignIn(async (shopper, c) => {
      const { code = '' } = await c.req.parseBody<{ code?: string }>();
      const index = shopper.wishlist.indexOf(code);
      if (index >= 0) shopper.wishlist.splice(index, 1);
      else if (findProduct(code)) shopper.wishlist.unshift(code);
      return c.redirect(toPagePath(c.var.shop, '/my-account/wishlist'), 303);
    }),
  )
  .post(
    '/my-account/profile',
    requireSignIn(async (shopper, c) => {
      const { firstName, lastName } = await c.req.parseBody<{ firstName?: string; lastName?: string }>();
      shopper.firstName = firstName || shopper.firstName;
      shopper.lastName = lastName || shopper.lastName;
      return c.redirect(toPagePath(c.var.shop, '/my-account/profile'), 303);
    }),
  )
  // A script sends this request, so a guest gets an error response instead of the sign-in page.
  .post('/my-account/addAddress', async (c) => {
    const { shopper } = c.var;
    if (!shopper) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
    return addAndSendAddress(
      c,
      shopper,
      new URLSearchParams(await c.req.json<Record<string, string>>()),
      200,
    );
  })
  .get('/my-account/order/:code', requireSignIn(showOrder))
  .get(
    '/my-account/:page',
    requireSignIn((shopper, c) => {
      const name = c.req.param('page') ?? '';
      const accountPage = Object.hasOwn(ACCOUNT_PAGES, name) && ACCOUNT_PAGES[name];
      if (!accountPage) return showNotFound(c);
      const [title, renderContent] = accountPage;
      return renderPage(
        c,
        title,
        html`<div class="plain"><h1>${title}</h1>${renderContent(shopper, c)}</div>`,
      );
    }),
  );
