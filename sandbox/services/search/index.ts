/** The hosted search service: lists of products with what they can be narrowed by, and completions of a search. */
import { type Context, Hono } from 'hono';
import type { ListingAnswer } from '@/features/search/state/listing';
import type { SuggestionsAnswer } from '@/features/search/state/suggestions';
import { catalogue, findProduct } from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { anyOf, between, type Filter, narrowed } from '../../catalogue/filters';
import { found, ORDERS } from '../../catalogue/listing';
import type { Product } from '../../catalogue/products';
import { suggest } from '../../catalogue/search';
import { world } from '../../world';
import { toSearchDocument } from './documents';
import { createFacets } from './facets';
import { findShopperByVisitorId, requireApiKey, type SearchEnv } from './searchRequests';

/** `colour:"red" OR colour:"blue"`, or `price:[100 TO 500]`. */
function parseFilter(text: string): Filter {
  const [, amount, from, to] = text.match(/^(\w+):\[([\d.]+) TO ([\d.]+)\]$/) ?? [];
  if (amount) return between(amount, Number(from), Number(to));
  const pairs = text.split(' OR ').map((pair) => pair.match(/^([^:]+):"?(.*?)"?$/)?.slice(1) ?? []);
  return anyOf(
    pairs[0]?.[0] ?? '',
    pairs.map(([, value = '']) => value),
  );
}

const ORDER_BY_SORT_PARAMETER: Readonly<Record<string, keyof typeof ORDERS>> = {
  'createDate desc': 'recent-products',
  'percentageDiscount desc': 'discount',
  'price asc': 'price',
  'price desc': 'price-revers',
  'name asc': 'name',
};

function sendListing(c: Context<SearchEnv>, all: readonly Product[], narrowedTo: readonly Filter[] = []) {
  const products = Array.from({ length: world.copies }, () => all).flat();
  const filters = [...narrowedTo, ...(c.req.queries('filter') ?? []).map(parseFilter)];
  const matches = narrowed(products, filters);
  const order = ORDERS[ORDER_BY_SORT_PARAMETER[c.req.query('sort') ?? ''] ?? ''];
  const shopper = findShopperByVisitorId(c.req.header('unbxd-user-id'));
  const sorted = order ? matches.toSorted((one, other) => order(one, other, shopper)) : matches;
  const rows = Number(c.req.query('rows')) || 12;
  const start = ((Number(c.req.query('page')) || 1) - 1) * rows;
  const fields = c.req.query('fields')?.split(',');
  const shown = sorted
    .slice(start, start + rows)
    .map(toSearchDocument)
    .map((product) =>
      fields
        ? Object.fromEntries(Object.entries(product).filter(([name]) => fields.includes(name)))
        : product,
    );
  const prices = matches.map(({ price }) => price);
  return c.json<ListingAnswer>({
    searchMetaData: { queryParams: { q: c.req.query('q') } },
    response: { numberOfProducts: matches.length, products: shown },
    ...(c.req.query('facet') === 'true' && { facets: createFacets(products, filters) }),
    ...(matches.length && { stats: { price: { min: Math.min(...prices), max: Math.max(...prices) } } }),
  });
}

const TOP_SEARCH = 'TOP_SEARCH_QUERIES';
const KEYWORD_SUGGESTION = 'KEYWORD_SUGGESTION';

function sendSuggestions(c: Context<SearchEnv>) {
  const { concept } = c.var.shop;
  const { searches = campaigns[concept].searches } = world;
  const typed = c.req.query('q') ?? '';
  const texts = typed === '*' ? searches : suggest(concept, typed);
  const some = (doctype: string, most: string, fits: (text: string) => boolean) =>
    texts
      .filter(fits)
      .slice(0, Number(c.req.query(most)) || 0)
      .map((text) => ({ doctype, autosuggest: text }));
  const isTop = (text: string) => searches.includes(text);
  return c.json<SuggestionsAnswer>({
    response: {
      products: [
        ...some(TOP_SEARCH, 'topQueries.count', isTop),
        ...some(KEYWORD_SUGGESTION, 'keywordSuggestions.count', (text) => !isTop(text)),
      ],
    },
  });
}

export const search = new Hono<SearchEnv>()
  .get('/:key/:site/search', requireApiKey, (c) =>
    sendListing(c, found(c.var.shop.concept, c.req.query('q') ?? '')),
  )
  .get('/:key/:site/category', requireApiKey, (c) => {
    const [facet = '', id = ''] = c.req.query('p')?.split(':') ?? [];
    return sendListing(c, catalogue[c.var.shop.concept].products, [anyOf(facet, [id])]);
  })
  .get('/:key/:site/autosuggest', requireApiKey, sendSuggestions)
  .get('/sites/:site/products', requireApiKey, (c) => {
    const products = (c.req.query('id') ?? '').split(',').flatMap((id) => findProduct(id) ?? []);
    return c.json<ListingAnswer>({
      response: { numberOfProducts: products.length, products: products.map(toSearchDocument) },
    });
  });
