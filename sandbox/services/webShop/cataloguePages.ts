/** Where shoppers look around: home, departments, lists of products, the product page. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { DELIVERY } from '../../business/basket';
import { ratingOf, reviewsOf } from '../../business/reviews';
import { inStock } from '../../business/stock';
import { catalogue, coloursOf, emblemOf, findCategory, findProduct, productsIn } from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { list } from '../../catalogue/listing';
import { type Category, type Product, productPath } from '../../catalogue/products';
import type { Shop } from '../../shops';
import {
  formatRupees,
  renderBanner,
  renderEmptyState,
  renderFavouriteButton,
  renderPrice,
  renderProductImage,
  renderProductRail,
  renderProductTile,
  renderSectionHeading,
  showNotFound,
} from './components';
import { renderPage } from './layout';
import { toPagePath, toResizedImagePath } from './paths';
import type { WebShopEnv } from './visitor';

const SERVICE_PROMISES = [`Free over ${formatRupees(DELIVERY.freeFrom)}`, '15-day returns', 'Help by phone'];

const renderCategoryLinks = (shop: Shop, categories: readonly Category[], kind: 'department' | 'c') => html`
  <ul class="rounds">${categories.map((category) => {
    const [picture = ''] = emblemOf(shop.concept, category)?.pictures ?? [];
    return html`<li><a href="${toPagePath(shop, `/${kind}/${category.id}`)}"><img src="${toResizedImagePath(picture, 160, 160)}" width="76" height="76" alt="">${category.title}</a></li>`;
  })}</ul>`;

function showHome(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const { products, departments } = catalogue[shop.concept];
  const { heroes, offers, budgets } = campaigns[shop.concept];
  const newest = products.toSorted((one, other) => one.age - other.age);
  const half = Math.ceil(departments.length / 2);
  return renderPage(
    c,
    'Home',
    html`
      <h1 class="out">${shop.name}</h1>
      <div class="heroes">${heroes.map((hero) => renderBanner(shop, hero, 358, 400))}</div>
      <ul class="promises">${SERVICE_PROMISES.map((promise) => html`<li>${promise}</li>`)}</ul>
      <section>${renderSectionHeading(shop, 'Shop by department', '/categories')}${renderCategoryLinks(shop, departments, 'department')}</section>
      ${renderProductRail(c.var, 'Just in', newest, '/search?q=*:index:recent-products')}
      <section>${renderSectionHeading(shop, 'Offers of the week')}
        <div class="offers">${offers.map((offer) => renderBanner(shop, offer, 174, 200))}</div></section>
      ${renderProductRail(c.var, 'Everyone’s favourites', products, '/search?q=*')}
      <section>${renderSectionHeading(shop, 'Good things on a budget')}
        <div class="budgets">${budgets.map(
          (budget) =>
            html`<a href="${toPagePath(shop, `/search?q=*&price=0,${budget}`)}">Under<b>${formatRupees(budget)}</b></a>`,
        )}</div></section>
      ${departments.slice(0, half).map((one) => renderProductRail(c.var, one.title, productsIn(shop.concept, one), `/department/${one.id}`))}`,
  );
}

function showDepartment(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const shown = findCategory(shop.concept, c.req.param('id') ?? '');
  if (!shown) return showNotFound(c);
  const products = productsIn(shop.concept, shown);
  const reduced = products.filter(({ price, wasPrice }) => price < wasPrice);
  const [main] = campaigns[shop.concept].heroes;
  const hero = {
    title: shown.title,
    line: `${products.length} styles, from ${formatRupees(Math.min(...products.map((one) => one.price)))}`,
    ground: main?.ground ?? 'main',
    items: shown.children.flatMap((one) => productsIn(shop.concept, one).slice(0, 1)).map(({ item }) => item),
    path: `/c/${shown.id}`,
  };
  return renderPage(
    c,
    shown.title,
    html`
      <h1 class="out">${shown.title}</h1>
      <div class="heroes">${renderBanner(shop, hero, 358, 200)}</div>
      <section>${renderSectionHeading(shop, 'Shop by category', `/c/${shown.id}`)}${renderCategoryLinks(
        shop,
        shown.children.flatMap(({ children }) => children),
        'c',
      )}</section>
      ${renderProductRail(c.var, 'Now for less', reduced, `/c/${shown.id}?discount=10,100`)}
      ${shown.children.map((one) => renderProductRail(c.var, one.title, productsIn(shop.concept, one), `/c/${one.id}`))}`,
  );
}

const SORT_OPTIONS = [
  ['', 'Relevance'],
  ['recent-products', 'Newest'],
  ['price', 'Price: low to high'],
  ['price-revers', 'Price: high to low'],
  ['discount', 'Discount'],
] as const;
const PAGE_SIZE = 24;

/** The address of the same list with some of its parameters changed. */
function replaceParameters(c: Context<WebShopEnv>, changes: Record<string, string>) {
  const { pathname, searchParams, host } = new URL(c.req.url);
  for (const [name, value] of Object.entries(changes)) {
    if (value) searchParams.set(name, value);
    else searchParams.delete(name);
  }
  return `/${host}${pathname}${searchParams.size ? `?${searchParams}` : ''}`;
}

const renderBreadcrumbs = (shop: Shop, categories: readonly Category[]) => html`
  <ol class="crumbs"><li><a href="${toPagePath(shop)}">Home</a></li>${categories.map(
    ({ id, title }, depth) =>
      html`<li><a href="${toPagePath(shop, `/${depth ? 'c' : 'department'}/${id}`)}">${title}</a></li>`,
  )}</ol>`;

function showListing(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const { category, term, order, products } = list(shop.concept, new URL(c.req.url));
  if (c.req.path.includes('/c/') && !category) return showNotFound(c);
  const [, most] = c.req.query('price')?.split(',') ?? [];
  const everything = most ? `Under ${formatRupees(Number(most))}` : 'Everything';
  const title = category?.title ?? (term && term !== '*' ? `“${term}”` : everything);
  if (!products.length) {
    return renderPage(
      c,
      title,
      renderEmptyState(
        shop,
        'telescope',
        `Nothing for ${title}`,
        'Try a shorter word, or a colour.',
        'See what’s new',
      ),
    );
  }
  const shown = (Number(c.req.query('p')) || 0) * PAGE_SIZE + PAGE_SIZE;
  const path = products[0]?.categories.slice(0, category ? category.id.split('-').length : 0) ?? [];
  return renderPage(
    c,
    title,
    html`
      ${category ? renderBreadcrumbs(shop, path) : ''}
      <div class="head"><h1>${title}</h1><p>${products.length} products</p></div>
      ${category?.children.length ? html`<div class="chips">${category.children.map(({ id, title }) => html`<a href="${toPagePath(shop, `/c/${id}`)}">${title}</a>`)}</div>` : ''}
      <nav class="chips" aria-label="Sort by">${SORT_OPTIONS.map(([key, text]) => {
        const q = [term, ...(key ? ['index', key] : [])].join(':');
        return html`<a href="${replaceParameters(c, { q, p: '' })}" ${key === order ? html`aria-current="true"` : ''}>${text}</a>`;
      })}</nav>
      <ul class="tiles">${products.slice(0, shown).map((product) => renderProductTile(c.var, product))}</ul>
      ${
        products.length > shown
          ? html`<p class="empty"><a class="button quiet" href="${replaceParameters(c, { p: String(shown / PAGE_SIZE) })}">Show more</a></p>`
          : ''
      }`,
  );
}

function renderRating(product: Product) {
  const { count, average } = ratingOf(product);
  return count
    ? html`<p class="stars"><i aria-hidden="true">★</i> ${average} <span class="out">of 5 stars,</span> (${count} ${count > 1 ? 'reviews' : 'review'})</p>`
    : '';
}

function showProduct(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const shown = findProduct(c.req.param('code') ?? '');
  if (!shown || shown.concept !== shop.concept) return showNotFound(c);
  const [only] = shown.sizes.length === 1 ? shown.sizes : [];
  const alike = productsIn(shop.concept, shown.categories[1]).filter(({ style }) => style !== shown.style);
  return renderPage(
    c,
    shown.name,
    html`
      ${renderBreadcrumbs(shop, shown.categories)}
      <article class="product">
        <div style="position:relative">
          <div class="gallery" tabindex="0" aria-label="Pictures">${shown.pictures.map((_, view) => renderProductImage(shown, shop, view, `${shown.name}, picture ${view + 1}`))}</div>
          ${renderFavouriteButton(c.var, shown)}
        </div>
        <div class="facts">
          <p class="brand">${shown.brand}</p>
          <h1>${shown.name}</h1>
          ${renderRating(shown)}
          ${renderPrice(shown, shop)}
          <h2>Colour: ${shown.colour}</h2>
          <div class="colours">${coloursOf(shown).map(
            (one) =>
              html`<a href="${toPagePath(shop, productPath(one))}" aria-label="${one.colour}" ${one === shown ? html`aria-current="true"` : ''}><img src="${toResizedImagePath(one.pictures[0] ?? '', 120, 120)}" alt=""></a>`,
          )}</div>
          <form method="post" action="${toPagePath(shop, '/cart')}">
            ${
              only
                ? html`<input type="hidden" name="code" value="${only.code}">`
                : html`<h2 id="size">Size</h2><fieldset class="sizes" aria-labelledby="size">${shown.sizes.map(
                    (one) =>
                      html`<label><input type="radio" name="code" value="${one.code}" required ${inStock(one) ? '' : 'disabled'}><span>${one.size}</span></label>`,
                  )}</fieldset>`
            }
            <div class="buy"><button class="button">Add to basket</button></div>
          </form>
          <div class="about">
            <p>${shown.description}</p>
            <dl><dt>Material</dt><dd>${shown.material}</dd><dt>Care</dt><dd>${shown.care}</dd><dt>Product code</dt><dd>${shown.code}</dd></dl>
            <a class="link" href="${toPagePath(shop, `/webviewreviews/${shown.code}`)}">Write a review</a>
            ${reviewsOf(shown)
              .slice(0, 5)
              .map(
                ({ stars, author, title, text }) =>
                  html`<figure class="card"><b><span class="out">${stars} of 5 stars</span><span class="stars" aria-hidden="true"><i>${'★'.repeat(stars)}</i></span> ${title}</b>${text}<br><span class="quiet-text">${author}</span></figure>`,
              )}
          </div>
        </div>
      </article>
      ${renderProductRail(c.var, 'You may also like', alike, `/c/${shown.categories[1].id}`)}`,
  );
}

function showCategories(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  return renderPage(
    c,
    'Categories',
    html`<div class="head"><h1>Categories</h1></div>${catalogue[shop.concept].departments.map(
      (one) =>
        html`<section>${renderSectionHeading(shop, one.title, `/department/${one.id}`)}${renderCategoryLinks(
          shop,
          one.children.flatMap(({ children }) => children),
          'c',
        )}</section>`,
    )}`,
  );
}

export const cataloguePages = new Hono<WebShopEnv>()
  .get('/', showHome)
  .get('/categories', showCategories)
  .get('/department/:id', showDepartment)
  .get('/search', showListing)
  .get('/s/:slug', showListing)
  // A brand's own corner is what a search for the brand finds.
  .get('/sis/:slug', (c) =>
    c.redirect(toPagePath(c.var.shop, `/s/${encodeURIComponent(c.req.param('slug'))}`)),
  )
  .get('/c/:id', showListing)
  .get('/p/:code', showProduct)
  .get('/:category/:name/p/:code', showProduct);
