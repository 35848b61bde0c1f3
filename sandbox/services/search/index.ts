/** Simulates the search service. It sends lists of products and their filters, and suggestions for typed texts. */
import { type Context, Hono } from 'hono';
import type { ListingResponse } from '@/features/search/state/listing';
import type { SuggestionsResponse } from '@/features/search/state/suggestions';
import { catalogue, findProduct } from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { createRangeFilter, createValueFilter, type Filter, filterProducts } from '../../catalogue/filters';
import { findProductsByTerm, SORT_ORDERS } from '../../catalogue/listing';
import type { Product } from '../../catalogue/products';
import { getSuggestions } from '../../catalogue/search';
import { sandboxData } from '../../sandboxData';
import { toSearchDocument } from './documents';
import { createFacets } from './facets';
import { findShopperByVisitorId, identifyShopByApiKey, type SearchEnv } from './searchRequests';

/**
 * Parses a filter of a request. A filter allows one or several values, as in `colour:"red" OR colour:"blue"`, or a
 * range, as in `price:[100 TO 500]`.
 */
function parseFilter(text: string): Filter {
  const [, rangeFacet, min, max] = text.match(/^(\w+):\[([\d.]+) TO ([\d.]+)\]$/) ?? [];
  if (rangeFacet) return createRangeFilter(rangeFacet, Number(min), Number(max));
  const choices = text.split(' OR ').map((choice) => {
    const [, facet = '', value = ''] = choice.match(/^([^:]+):"?(.*?)"?$/) ?? [];
    return { facet, value };
  });
  const facet = choices[0]?.facet ?? '';
  const values = choices.map(({ value }) => value);
  return createValueFilter(facet, values);
}

/** Name of the catalogue's sort order for each value of the request's `sort` parameter. */
const ORDER_BY_SORT_PARAMETER: Readonly<Record<string, keyof typeof SORT_ORDERS>> = {
  'createDate desc': 'recent-products',
  'percentageDiscount desc': 'discount',
  'price asc': 'price',
  'price desc': 'price-revers',
  'name asc': 'name',
};

const pickFields = (document: object, fields: readonly string[]) =>
  Object.fromEntries(Object.entries(document).filter(([name]) => fields.includes(name)));

/**
 * Sends one page of the products that match the request's filters.
 * @param products all products of the search or the category, before filtering
 * @param fixedFilters filters that apply in addition to those of the request
 */
function sendListing(
  c: Context<SearchEnv>,
  products: readonly Product[],
  fixedFilters: readonly Filter[] = [],
) {
  // A scenario can make the list longer by repeating the products.
  const repeatedProducts = Array.from({ length: sandboxData.copiesPerProduct }, () => products).flat();
  const filters = [...fixedFilters, ...(c.req.queries('filter') ?? []).map(parseFilter)];
  const matches = filterProducts(repeatedProducts, filters);
  const { sort = '' } = c.req.query();
  const compare = SORT_ORDERS[ORDER_BY_SORT_PARAMETER[sort] ?? ''];
  const shopper = findShopperByVisitorId(c.req.header('unbxd-user-id'));
  const sortedMatches = compare ? matches.toSorted((a, b) => compare(a, b, shopper)) : matches;

  const pageSize = Number(c.req.query('rows')) || 12;
  const page = Number(c.req.query('page')) || 1;
  const documents = sortedMatches.slice((page - 1) * pageSize, page * pageSize).map(toSearchDocument);
  const fields = c.req.query('fields')?.split(',');

  const prices = matches.map(({ price }) => price);
  return c.json<ListingResponse>({
    searchMetaData: { queryParams: { q: c.req.query('q') } },
    response: {
      numberOfProducts: matches.length,
      products: fields ? documents.map((document) => pickFields(document, fields)) : documents,
    },
    ...(c.req.query('facet') === 'true' && { facets: createFacets(repeatedProducts, filters) }),
    ...(matches.length && { stats: { price: { min: Math.min(...prices), max: Math.max(...prices) } } }),
  });
}

const TOP_SEARCH = 'TOP_SEARCH_QUERIES';
const KEYWORD_SUGGESTION = 'KEYWORD_SUGGESTION';

/**
 * Sends searches that match the typed text. The popular ones come first. If the text is an asterisk, sends all popular
 * searches.
 */
function sendSuggestions(c: Context<SearchEnv>) {
  const { concept } = c.var.shop;
  const { popularSearches = campaigns[concept].searches } = sandboxData;
  const typedText = c.req.query('q') ?? '';
  const suggestions = typedText === '*' ? popularSearches : getSuggestions(concept, typedText);

  const isPopular = (text: string) => popularSearches.includes(text);
  const limitTo = (texts: readonly string[], countParameter: string) =>
    texts.slice(0, Number(c.req.query(countParameter)) || 0);
  const popularSuggestions = limitTo(suggestions.filter(isPopular), 'topQueries.count');
  const otherSuggestions = limitTo(
    suggestions.filter((text) => !isPopular(text)),
    'keywordSuggestions.count',
  );
  return c.json<SuggestionsResponse>({
    response: {
      products: [
        ...popularSuggestions.map((text) => ({ doctype: TOP_SEARCH, autosuggest: text })),
        ...otherSuggestions.map((text) => ({ doctype: KEYWORD_SUGGESTION, autosuggest: text })),
      ],
    },
  });
}

export const search = new Hono<SearchEnv>()
  .get('/:key/:site/search', identifyShopByApiKey, (c) =>
    sendListing(c, findProductsByTerm(c.var.shop.concept, c.req.query('q') ?? '')),
  )
  .get('/:key/:site/category', identifyShopByApiKey, (c) => {
    const [facet = '', id = ''] = c.req.query('p')?.split(':') ?? [];
    return sendListing(c, catalogue[c.var.shop.concept].products, [createValueFilter(facet, [id])]);
  })
  .get('/:key/:site/autosuggest', identifyShopByApiKey, sendSuggestions)
  .get('/sites/:site/products', identifyShopByApiKey, (c) => {
    const products = (c.req.query('id') ?? '').split(',').flatMap((id) => findProduct(id) ?? []);
    return c.json<ListingResponse>({
      response: { numberOfProducts: products.length, products: products.map(toSearchDocument) },
    });
  });
