/**
 * The page of the smart search. Shoppers describe what they want, and see a carousel of products for each keyword that
 * fits the description.
 */
import type { Context } from 'hono';
import { html } from 'hono/html';
import { findProductsByTerm } from '../../catalogue/listing';
import { getOccasionKeywords } from '../chat';
import { renderProductCarousel } from './components';
import { renderPage } from './layout';
import { toPagePath } from './paths';
import type { WebShopEnv } from './visitor';

const MAX_CAROUSELS = 4;

export function showSmartSearch(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const description = c.req.query('wish') ?? '';
  const longWords = description.match(/\p{L}{4,}/gu) ?? [];
  const occasionKeywords = Object.values(getOccasionKeywords(description)).flat();
  const keywords = [...longWords, ...occasionKeywords];
  const keywordsWithProducts = [...new Set(keywords)]
    .filter((keyword) => findProductsByTerm(shop.concept, keyword).length)
    .slice(0, MAX_CAROUSELS);
  return renderPage(
    c,
    'Smart search',
    html`
      <form class="plain" action="${toPagePath(shop, '/smartSearch')}">
        <h1>Not sure what to call it?</h1>
        <label class="field">Describe it
          <textarea name="wish" rows="3" required placeholder="Something for a festive evening">${description}</textarea>
        </label>
        <button class="button" style="width:100%">Find it</button>
      </form>
      ${keywordsWithProducts.map((keyword) =>
        renderProductCarousel(
          c.var,
          keyword.replace(/^./, (letter) => letter.toUpperCase()),
          findProductsByTerm(shop.concept, keyword),
          `/search?q=${encodeURIComponent(keyword)}`,
        ),
      )}`,
  );
}
