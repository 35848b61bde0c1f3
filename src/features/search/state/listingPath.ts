/**
 * Paths of listings. The path alone identifies a listing: its category or search term, its filters and its sort order.
 * To change the listing on the screen, create a new path with `buildListingPath` and pass it to `applyListingPath`.
 */
import { CommonActions } from '@react-navigation/native';
import { decodeIfPossible, escapeColons } from '@/services/navigation/links';
import { navigationRef } from '@/services/navigation/navigation';
import type { ListingRouteQuery } from '@/services/navigation/routerState';
import type { ListingFilters } from './filter';

/** Parameters that identify a listing. Links may contain others, such as the name of a campaign. */
const LISTING_PARAMETERS = ['q', 'price', 'range', 'discount', 'p'];

/**
 * Returns the path that identifies a listing. Removes the excluded parameters, all that don't identify the listing, the
 * fragment and a slash at the end.
 */
export function normalizeListingPath(path: string, excluded: readonly string[] = []) {
  const [pathWithoutFragment = ''] = path.split('#');
  const [base = '', search = ''] = pathWithoutFragment.split('?');
  const cleanBase = base.replace(/\/$/, '');
  const parameters = search.split('&').filter((parameter) => {
    const [name = ''] = parameter.split('=');
    return LISTING_PARAMETERS.includes(name) && !excluded.includes(name);
  });
  return parameters.length ? `${cleanBase}?${parameters.join('&')}` : cleanBase;
}

export function parseListingPath(path: string): ListingRouteQuery {
  const [base = '', search = ''] = path.split('?');
  const parameters = new Map(
    search.split('&').map((parameter) => {
      const [name = '', ...valueParts] = parameter.split('=');
      return [name, decodeIfPossible(valueParts.join('='))] as const;
    }),
  );
  // "/c/" is followed by a category id, "/s/" by a search term.
  const [, page, id = ''] = base.match(/\/([cs])\/(.+)/) ?? [];
  return {
    page: page === 'c' || page === 's' ? page : 'search',
    ...(page === 'c' && { cid: decodeIfPossible(id) }),
    ...(page === 's' && { sid: decodeIfPossible(id) }),
    q: parameters.get('q') ?? '',
    p: Number(parameters.get('p')) || 0,
    price: parameters.get('price'),
    range: parameters.get('range'),
    discount: parameters.get('discount'),
  };
}

/** Returns a list with a parameter such as "price=100,900", or an empty list if there is no range. */
const createRangeParameters = (name: string, bounds: readonly string[]) =>
  bounds.length > 1 ? [`${name}=${bounds.map(encodeURIComponent).join(',')}`] : [];

/** Returns the path of the listing with these filters. Without a page number, it begins at the first page. */
export function buildListingPath({ asPath, q, price, range, discount }: ListingFilters) {
  const [base = ''] = asPath.split('?');
  const { searched = '', facets = {} } = q;
  const facetParts = Object.entries(facets).flatMap(([facet, values]) =>
    values.map((value) => `:${facet}:${escapeColons(value)}`),
  );
  // A path such as "/s/red-shirts" already contains the search term. It is only repeated before facets.
  const isTermInBase = base.includes('/s/');
  const term = isTermInBase && facetParts.length === 0 ? '' : searched;
  const listingQuery = escapeColons(term) + facetParts.join('');
  const parameters = [
    ...(listingQuery ? [`q=${encodeURIComponent(listingQuery)}`] : []),
    ...createRangeParameters('price', price),
    // The price slider needs the lowest and highest price of the listing without the price filter.
    ...(price.length > 1 ? createRangeParameters('range', range) : []),
    ...createRangeParameters('discount', discount),
  ];
  return parameters.length ? `${base}?${parameters.join('&')}` : base;
}

/** Changes the path of the listing on the screen, which then loads the new products. No new screen opens. */
export const applyListingPath = (path: string) => navigationRef.dispatch(CommonActions.setParams({ path }));

/** Names under which the web shop uses this code. */
export { buildListingPath as formAsPath, normalizeListingPath as removeExcludedParams };
