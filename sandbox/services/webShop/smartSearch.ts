/** Search by description: whatever the words bring to mind gets a row of its own. */
import type { Context } from 'hono';
import { html } from 'hono/html';
import { found } from '../../catalogue/listing';
import { findKeywords } from '../chat';
import { renderProductRail } from './components';
import { renderPage } from './layout';
import { toPagePath } from './paths';
import type { WebShopEnv } from './visitor';

const MAX_ROWS = 4;

export function showSmartSearch(c: Context<WebShopEnv>) {
  const { shop } = c.var;
  const wish = c.req.query('wish') ?? '';
  const ideas = wish
    ? [...(wish.match(/\p{L}{4,}/gu) ?? []), ...Object.values(findKeywords(wish)).flat()]
    : [];
  const rows = [...new Set(ideas)].filter((idea) => found(shop.concept, idea).length).slice(0, MAX_ROWS);
  return renderPage(
    c,
    'Smart search',
    html`
      <form class="plain" action="${toPagePath(shop, '/smartSearch')}">
        <h1>Not sure what to call it?</h1>
        <label class="field">Describe it
          <textarea name="wish" rows="3" required placeholder="Something for a festive evening">${wish}</textarea>
        </label>
        <button class="button" style="width:100%">Find it</button>
      </form>
      ${rows.map((idea) =>
        renderProductRail(
          c.var,
          idea.replace(/^./, (letter) => letter.toUpperCase()),
          found(shop.concept, idea),
          `/search?q=${encodeURIComponent(idea)}`,
        ),
      )}`,
  );
}
