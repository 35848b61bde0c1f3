/** Parts that several pages of the web shop share: prices, product tiles, carousels, banners. */
import type { Context } from 'hono';
import { html } from 'hono/html';
import { keepOnePerStyle } from '../../catalogue';
import type { Campaign } from '../../catalogue/campaigns';
import { getProductPath, getWholeDiscountPercent, type Product } from '../../catalogue/products';
import type { Drawing } from '../../images/drawings';
import type { Shop } from '../../shops';
import { formatRupees } from '../commerce/products/price';
import { getBannerUrl, getProductImageUrl } from '../images';
import { type Html, renderIcon, renderPage } from './layout';
import { toPagePath, toResizedImagePath, toSandboxPath } from './paths';
import type { WebShopEnv } from './visitor';

type Visitor = WebShopEnv['Variables'];

export const renderPrice = (product: Product, { membershipName }: Shop) => {
  const { price, wasPrice, memberPrice } = product;
  return html`
  <p class="price"><b>${formatRupees(price)}</b>${
    wasPrice > price
      ? html`<s><span class="visually-hidden">Before: </span>${formatRupees(wasPrice)}</s><span class="off">${getWholeDiscountPercent(product)}% off</span>`
      : ''
  }</p>
  ${memberPrice ? html`<p class="member">${formatRupees(memberPrice)} with ${membershipName}</p>` : ''}`;
};

/** Renders one of the product's images: portrait in the fashion shops, square in the others. */
export const renderProductImage = (
  { imageUrls }: Product,
  { hasPortraitImages }: Shop,
  imageIndex = 0,
  alt = '',
) => {
  const height = hasPortraitImages ? 600 : 499;
  return html`<img src="${toResizedImagePath(imageUrls[imageIndex] ?? '', 499, height)}" width="499" height="${height}" loading="lazy" alt="${alt}">`;
};

export const renderFavouriteButton = ({ shop, shopper }: Visitor, { code, name }: Product) => html`
  <form class="heart" method="post" action="${toPagePath(shop, '/my-account/wishlist')}">
    <input type="hidden" name="code" value="${code}">
    <button aria-label="Favourite: ${name}" aria-pressed="${shopper?.wishlist.includes(code) ? 'true' : 'false'}">${renderIcon('heart')}</button>
  </form>`;

/** Renders a product with its image, price and favourite button. `footer` is shown below them. */
export const renderProductTile = (visitor: Visitor, product: Product, footer: Html | string = '') => {
  const { shop } = visitor;
  return html`<li class="tile">
    <a href="${toPagePath(shop, getProductPath(product))}">
      ${renderProductImage(product, shop)}
      ${product.badge ? html`<span class="badge">${product.badge}</span>` : ''}
      <p class="brand">${product.brand}</p>
      <p class="name">${product.name}</p>
      ${renderPrice(product, shop)}
    </a>
    ${renderFavouriteButton(visitor, product)}${footer}
  </li>`;
};

export const renderSectionHeading = (shop: Shop, text: string, path?: string) => html`
  <div class="title"><h2>${text}</h2>${path ? html`<a href="${toPagePath(shop, path)}" aria-label="See all: ${text}">See all</a>` : ''}</div>`;

export const renderProductCarousel = (
  visitor: Visitor,
  title: string,
  products: readonly Product[],
  path?: string,
) =>
  products.length
    ? html`<section>${renderSectionHeading(visitor.shop, title, path)}
        <ul class="carousel">${keepOnePerStyle(products)
          .slice(0, 10)
          .map((product) => renderProductTile(visitor, product))}</ul></section>`
    : '';

export const renderBanner = (
  shop: Shop,
  { title, subtitle, path, background, items }: Campaign,
  width: number,
  height: number,
) =>
  html`<a href="${toPagePath(shop, path)}"><img src="${toSandboxPath(getBannerUrl({ concept: shop.concept, title, subtitle, background, items, width, height }))}" width="${width}" height="${height}" alt="${title}. ${subtitle}"></a>`;

interface EmptyState {
  drawing: Drawing;
  title: string;
  text: string;
  button: string;
  /** Path of the page that the button opens. Without a path, the button opens the home page. */
  path?: string;
}

/** Renders a drawing, a text and a button, for a page that has no other content. */
export const renderEmptyState = (shop: Shop, { drawing, title, text, button, path }: EmptyState) => html`
  <div class="empty">
    <img src="${toResizedImagePath(getProductImageUrl([drawing, 'multicolour'], 'front'), 400, 400)}" alt="">
    <h1>${title}</h1><p>${text}</p>
    <a class="button" href="${toPagePath(shop, path)}">${button}</a>
  </div>`;

export function showNotFound(c: Context<WebShopEnv>) {
  const emptyState = renderEmptyState(c.var.shop, {
    drawing: 'kite',
    title: 'We can’t find this page',
    text: 'The link may be out of date, or the product may no longer be available.',
    button: 'Back to the shop',
  });
  return renderPage(c, 'Page not found', emptyState, 404);
}
