/** The web shop's pages with products: home page, departments, product lists and product pages. */
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { DELIVERY_CHARGES } from '../../business/basket';
import { getRating, getReviews } from '../../business/reviews';
import { getStock } from '../../business/stock';
import {
  catalogue,
  findCategory,
  findProduct,
  findRepresentativeProduct,
  getColourVariants,
  getProductsIn,
} from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { getDiscountedProducts } from '../../catalogue/carouselProducts';
import { getListing } from '../../catalogue/listing';
import { type Category, getProductPath, type Product } from '../../catalogue/products';
import type { Shop } from '../../shops';
import { formatRupees } from '../commerce/products/price';
import {
  renderBanner,
  renderEmptyState,
  renderFavouriteButton,
  renderPrice,
  renderProductCarousel,
  renderProductImage,
  renderProductTile,
  renderSectionHeading,
  showNotFound,
} from './components';
import { renderPage } from './layout';
import { getCategoryPath, toPagePath, toResizedImagePath } from './paths';
import type { WebShopEnv } from './visitor';

const SERVICE_PROMISES = [
  `Free delivery over ${formatRupees(DELIVERY_CHARGES.freeFrom)}`,
  '15-day returns',
  'Help by phone',
];

const renderCategoryLinks = (shop: Shop, categories: readonly Category[]) => html`
  <ul class="category-links">${categories.map((category) => {
    const [imageUrl = ''] = findRepresentativeProduct(shop.concept, category)?.imageUrls ?? [];
    return html`<li><a href="${toPagePath(shop, getCategoryPath(category))}"><img src="${toResizedImagePath(imageUrl, 160, 160)}" width="76" height="76" alt="">${category.title}</a></li>`;
  })}</ul>`;

function showHome(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const { products, departments } = catalogue[shop.concept];
  const { heroes, offers, budgets } = campaigns[shop.concept];
  const newest = products.toSorted((a, b) => a.age - b.age);
  // Only half of the departments have a carousel, so that the page doesn't get too long.
  const departmentsWithCarousel = departments.slice(0, Math.ceil(departments.length / 2));
  return renderPage(
    c,
    'Home',
    html`
      <h1 class="visually-hidden">${shop.name}</h1>
      <div class="heroes">${heroes.map((hero) => renderBanner(shop, hero, 358, 400))}</div>
      <ul class="promises">${SERVICE_PROMISES.map((promise) => html`<li>${promise}</li>`)}</ul>
      <section>${renderSectionHeading(shop, 'Shop by department', '/categories')}${renderCategoryLinks(shop, departments)}</section>
      ${renderProductCarousel(c.var, 'New arrivals', newest, '/search?q=*:index:recent-products')}
      <section>${renderSectionHeading(shop, 'This week’s offers')}
        <div class="offers">${offers.map((offer) => renderBanner(shop, offer, 174, 200))}</div></section>
      ${renderProductCarousel(c.var, 'Bestsellers', products, '/search?q=*')}
      <section>${renderSectionHeading(shop, 'Shop by price')}
        <div class="budgets">${budgets.map(
          (budget) =>
            html`<a href="${toPagePath(shop, `/search?q=*&price=0,${budget}`)}">Under<b>${formatRupees(budget)}</b></a>`,
        )}</div></section>
      ${departmentsWithCarousel.map((category) => renderProductCarousel(c.var, category.title, getProductsIn(shop.concept, category), `/department/${category.id}`))}`,
  );
}

function showDepartment(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const department = findCategory(shop.concept, c.req.param('id') ?? '');
  if (!department) return showNotFound(c);
  const { id, title, children } = department;
  const products = getProductsIn(shop.concept, department);
  const discountedProducts = getDiscountedProducts(products);
  const lowestPrice = Math.min(...products.map(({ price }) => price));
  const [mainCampaign] = campaigns[shop.concept].heroes;
  // For shoppers, each colour is a style of its own.
  const shownStyleCount = products.length;
  const banner = {
    title,
    subtitle: `${shownStyleCount} styles, from ${formatRupees(lowestPrice)}`,
    background: mainCampaign?.background ?? 'main',
    items: children
      .flatMap((child) => getProductsIn(shop.concept, child).slice(0, 1))
      .map(({ drawing }) => drawing),
    path: `/c/${id}`,
  };
  const subcategories = children.flatMap((child) => child.children);
  return renderPage(
    c,
    title,
    html`
      <h1 class="visually-hidden">${title}</h1>
      <div class="heroes">${renderBanner(shop, banner, 358, 200)}</div>
      <section>${renderSectionHeading(shop, 'Shop by category', `/c/${id}`)}${renderCategoryLinks(shop, subcategories)}</section>
      ${renderProductCarousel(c.var, 'On sale', discountedProducts, `/c/${id}?discount=10,100`)}
      ${children.map((child) => renderProductCarousel(c.var, child.title, getProductsIn(shop.concept, child), `/c/${child.id}`))}`,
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

/**
 * Returns the path of the current page with other values for some query parameters. An empty text removes a parameter.
 */
function getPathWithParameters(c: Context<WebShopEnv>, newParameters: Record<string, string>) {
  const { pathname, searchParams, host } = new URL(c.req.url);
  for (const [name, value] of Object.entries(newParameters)) {
    if (value) searchParams.set(name, value);
    else searchParams.delete(name);
  }
  return `/${host}${pathname}${searchParams.size ? `?${searchParams}` : ''}`;
}

/**
 * Returns the path of the current list of products in another sort order. The parameter `q` contains both the filters,
 * which stay the same, and the sort order.
 */
function getSortedPath(c: Context<WebShopEnv>, sortOrder: string) {
  const filters = (c.req.query('q') ?? '').replace(/(^|:)index:[^:]*/, '');
  const q = sortOrder ? `${filters}:index:${sortOrder}` : filters;
  // Without the page number `p`, the sorted list begins with its first page.
  return getPathWithParameters(c, { q, p: '' });
}

const renderBreadcrumbs = (shop: Shop, categories: readonly Category[]) => html`
  <ol class="breadcrumbs"><li><a href="${toPagePath(shop)}">Home</a></li>${categories.map(
    (category) =>
      html`<li><a href="${toPagePath(shop, getCategoryPath(category))}">${category.title}</a></li>`,
  )}</ol>`;

/** Shows the products of a search, a category or a brand. */
function showListing(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const { category, term, sortOrder, products } = getListing(shop.concept, new URL(c.req.url));
  const isUnknownCategory = c.req.path.includes('/c/') && !category;
  if (isUnknownCategory) return showNotFound(c);
  const title = category?.title ?? getSearchTitle(term, c.req.query('price'));
  if (!products.length) {
    const emptyState = renderEmptyState(shop, {
      drawing: 'telescope',
      title: `Nothing for ${title}`,
      text: 'Try a shorter word, or a colour.',
      button: 'See what’s new',
    });
    return renderPage(c, title, emptyState);
  }

  const pageNumber = Number(c.req.query('p')) || 0;
  const shownCount = (pageNumber + 1) * PAGE_SIZE;
  const categoryDepth = category ? category.id.split('-').length : 0;
  // All products are in this category, so the first one has the same parent categories.
  const parentCategories = products[0]?.categories.slice(0, categoryDepth) ?? [];
  return renderPage(
    c,
    title,
    html`
      ${category ? renderBreadcrumbs(shop, parentCategories) : ''}
      <div class="head"><h1>${title}</h1><p>${products.length} products</p></div>
      ${category?.children.length ? html`<div class="chips">${category.children.map(({ id, title }) => html`<a href="${toPagePath(shop, `/c/${id}`)}">${title}</a>`)}</div>` : ''}
      <nav class="chips" aria-label="Sort by">${SORT_OPTIONS.map(
        ([key, label]) =>
          html`<a href="${getSortedPath(c, key)}" ${key === sortOrder ? html`aria-current="true"` : ''}>${label}</a>`,
      )}</nav>
      <ul class="tiles">${products.slice(0, shownCount).map((product) => renderProductTile(c.var, product))}</ul>
      ${
        products.length > shownCount
          ? html`<p class="empty"><a class="button quiet" href="${getPathWithParameters(c, { p: String(pageNumber + 1) })}">Show more</a></p>`
          : ''
      }`,
  );
}

/** Returns the title for the products of a search. `priceRange` has the form "0,500". */
function getSearchTitle(term: string, priceRange = '') {
  if (term && term !== '*') return `“${term}”`;
  const [, highestPrice] = priceRange.split(',');
  return highestPrice ? `Under ${formatRupees(Number(highestPrice))}` : 'All products';
}

function renderRating(product: Product) {
  const { count, average } = getRating(product);
  return count
    ? html`<p class="stars"><i aria-hidden="true">★</i> ${average} <span class="visually-hidden">of 5 stars,</span> (${count} ${count > 1 ? 'reviews' : 'review'})</p>`
    : '';
}

function renderSizeChoice({ sizes }: Product) {
  const [firstSize] = sizes;
  if (sizes.length === 1) return html`<input type="hidden" name="code" value="${firstSize?.code ?? ''}">`;
  return html`<h2 id="size">Size</h2><fieldset class="sizes" aria-labelledby="size">${sizes.map(
    (size) =>
      html`<label><input type="radio" name="code" value="${size.code}" required ${getStock(size) ? '' : 'disabled'}><span>${size.size}</span></label>`,
  )}</fieldset>`;
}

const renderColourChoice = (shop: Shop, product: Product) =>
  html`<div class="colours">${getColourVariants(product).map(
    (variant) =>
      html`<a href="${toPagePath(shop, getProductPath(variant))}" aria-label="${variant.colour}" ${variant === product ? html`aria-current="true"` : ''}><img src="${toResizedImagePath(variant.imageUrls[0] ?? '', 120, 120)}" alt=""></a>`,
  )}</div>`;

const MAX_REVIEWS = 5;

const renderReviews = (product: Product) =>
  getReviews(product)
    .slice(0, MAX_REVIEWS)
    .map(
      ({ stars, author, title, text }) =>
        html`<figure class="card"><b><span class="visually-hidden">${stars} of 5 stars</span><span class="stars" aria-hidden="true"><i>${'★'.repeat(stars)}</i></span> ${title}</b>${text}<br><span class="quiet-text">${author}</span></figure>`,
    );

function showProduct(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const product = findProduct(c.req.param('code') ?? '');
  if (!product || product.concept !== shop.concept) return showNotFound(c);
  const { name, brand, style, colour, categories, imageUrls, description, material, care, code } = product;
  const [, category] = categories;
  const similarProducts = getProductsIn(shop.concept, category).filter((other) => other.style !== style);
  return renderPage(
    c,
    name,
    html`
      ${renderBreadcrumbs(shop, categories)}
      <article class="product">
        <div style="position:relative">
          <div class="gallery" tabindex="0" aria-label="Images">${imageUrls.map((_, index) => renderProductImage(product, shop, index, `${name}, image ${index + 1}`))}</div>
          ${renderFavouriteButton(c.var, product)}
        </div>
        <div class="facts">
          <p class="brand">${brand}</p>
          <h1>${name}</h1>
          ${renderRating(product)}
          ${renderPrice(product, shop)}
          <h2>Colour: ${colour}</h2>
          ${renderColourChoice(shop, product)}
          <form method="post" action="${toPagePath(shop, '/cart')}">
            ${renderSizeChoice(product)}
            <div class="buy"><button class="button">Add to basket</button></div>
          </form>
          <div class="about">
            <p>${description}</p>
            <dl><dt>Material</dt><dd>${material}</dd><dt>Care</dt><dd>${care}</dd><dt>Product code</dt><dd>${code}</dd></dl>
            <a class="link" href="${toPagePath(shop, `/webviewreviews/${code}`)}">Write a review</a>
            ${renderReviews(product)}
          </div>
        </div>
      </article>
      ${renderProductCarousel(c.var, 'You may also like', similarProducts, getCategoryPath(category))}`,
  );
}

function showCategories(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  return renderPage(
    c,
    'Categories',
    html`<div class="head"><h1>Categories</h1></div>${catalogue[shop.concept].departments.map(
      (category) =>
        html`<section>${renderSectionHeading(shop, category.title, `/department/${category.id}`)}${renderCategoryLinks(
          shop,
          category.children.flatMap(({ children }) => children),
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
  // The web shop has no brand pages, so it shows a search for the brand instead.
  .get('/sis/:slug', (c) =>
    c.redirect(toPagePath(c.var.shop, `/s/${encodeURIComponent(c.req.param('slug'))}`)),
  )
  .get('/c/:id', showListing)
  .get('/p/:code', showProduct)
  .get('/:category/:name/p/:code', showProduct);
