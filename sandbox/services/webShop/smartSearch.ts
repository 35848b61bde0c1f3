/** Search by description: whatever the words bring to mind gets a row of its own. */
import type { Context } from 'hono';
import { html } from 'hono/html';
import { found } from '../../catalogue/listing';
import { ideasFor } from '../chat';
import { site } from './address';
import { page } from './layout';
import { rail } from './parts';
import type { Visit } from './visit';

const MOST_ROWS = 4;

export function smartSearch(c: Context<Visit>) {
  const { shop } = c.var;
  const wish = c.req.query('wish') ?? '';
  const ideas = wish ? [...(wish.match(/\p{L}{4,}/gu) ?? []), ...Object.values(ideasFor(wish)).flat()] : [];
  const rows = [...new Set(ideas)].filter((idea) => found(shop.concept, idea).length).slice(0, MOST_ROWS);
  return page(
    c,
    'Smart search',
    html`
      <form class="plain" action="${site(shop, '/smartSearch')}">
        <h1>Not sure what to call it?</h1>
        <label class="field">Describe it
          <textarea name="wish" rows="3" required placeholder="Something for a festive evening">${wish}</textarea>
        </label>
        <button class="button" style="width:100%">Find it</button>
      </form>
      ${rows.map((idea) =>
        rail(
          c.var,
          idea.replace(/^./, (letter) => letter.toUpperCase()),
          found(shop.concept, idea),
          `/search?q=${encodeURIComponent(idea)}`,
        ),
      )}`,
  );
}
