/**
 * Paths of listings. The path alone identifies a listing: its category or search term, its filters and its sort order.
 * To change the listing on the screen, create a new path with `formAsPath` and pass it to `applyListingPath`.
 */
import { CommonActions } from '@react-navigation/native';
import { decodeIfPossible, encodeQueryPart } from '@/services/navigation/links';
import { navigationRef } from '@/services/navigation/navigation';
import type { ListingRouteQuery } from '@/services/navigation/routerState';
import type { FilterRecord } from './filter';

/** The parameters that identify a listing. All others, such as the name of a campaign, are removed from links. */
const LISTING_PARAMETERS = ['q', 'price', 'range', 'discount', 'p'];

/** Removes all parameters that don't identify the listing, and the excluded ones. */
export function removeExcludedParams(path: string, excluded: readonly string[] = []) {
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
  const [, kind, id = ''] = base.match(/\/([cs])\/(.+)/) ?? [];
  return {
    page: kind === 'c' || kind === 's' ? kind : 'search',
    ...(kind === 'c' && { cid: decodeIfPossible(id) }),
    ...(kind === 's' && { sid: decodeIfPossible(id) }),
    q: parameters.get('q') ?? '',
    p: Number(parameters.get('p')) || 0,
    price: parameters.get('price'),
    range: parameters.get('range'),
    discount: parameters.get('discount'),
  };
}

const formatRangeParameter = (name: string, bounds: readonly string[]) =>
  bounds.length > 1 ? [`${name}=${bounds.map(encodeURIComponent).join(',')}`] : [];

/** Returns the path of the listing with these filters. It opens the first page, because the products are different. */
export function formAsPath({ asPath, q, price, range, discount }: FilterRecord) {
  const [base = ''] = asPath.split('?');
  const { searched = '', facets = {} } = q;
  const facetParts = Object.entries(facets).flatMap(([facet, values]) =>
    values.map((value) => `:${facet}:${encodeQueryPart(value)}`),
  );
  const isTermInBase = base.includes('/s/');
  const term = isTermInBase && facetParts.length === 0 ? '' : searched;
  const listingQuery = encodeQueryPart(term) + facetParts.join('');
  const parameters = [
    ...(listingQuery ? [`q=${encodeURIComponent(listingQuery)}`] : []),
    ...formatRangeParameter('price', price),
    ...(price.length > 1 ? formatRangeParameter('range', range) : []),
    ...formatRangeParameter('discount', discount),
  ];
  return parameters.length ? `${base}?${parameters.join('&')}` : base;
}

/** Changes the listing on the screen, without opening a new one. */
export const applyListingPath = (path: string) => navigationRef.dispatch(CommonActions.setParams({ path }));
