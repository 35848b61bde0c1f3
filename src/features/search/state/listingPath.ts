/**
 * A listing is named by its path alone: a category, a search, and all that narrows and sorts it. Whoever changes a
 * listing makes a new path from the filter record and applies it; the listing screen does the rest.
 */
import { CommonActions } from '@react-navigation/native';
import { decodedOrAsIs, queryPart } from '@/services/navigation/links';
import { navigationRef } from '@/services/navigation/navigation';
import type { ListingRouteQuery } from '@/services/navigation/routerState';
import type { FilterRecord } from './filter';

/** Whatever else stands in a link, such as the campaign that it belongs to, says nothing about the listing. */
const LISTING_PARAMETERS = ['q', 'price', 'range', 'discount', 'p'];

export function removeExcludedParams(path: string, excluded: readonly string[] = []) {
  const [address = ''] = path.split('#');
  const [place = '', search = ''] = address.split('?');
  const base = place.replace(/\/$/, '');
  const pairs = search.split('&').filter((pair) => {
    const [name = ''] = pair.split('=');
    return LISTING_PARAMETERS.includes(name) && !excluded.includes(name);
  });
  return pairs.length ? `${base}?${pairs.join('&')}` : base;
}

export function parseListingPath(path: string): ListingRouteQuery {
  const [base = '', search = ''] = path.split('?');
  const given = new Map(
    search.split('&').map((pair) => {
      const [name = '', ...value] = pair.split('=');
      return [name, decodedOrAsIs(value.join('='))] as const;
    }),
  );
  const [, kind, id = ''] = base.match(/\/([cs])\/(.+)/) ?? [];
  return {
    page: kind === 'c' || kind === 's' ? kind : 'search',
    ...(kind && { [kind === 'c' ? 'cid' : 'sid']: decodedOrAsIs(id) }),
    q: given.get('q') ?? '',
    p: Number(given.get('p')) || 0,
    price: given.get('price'),
    range: given.get('range'),
    discount: given.get('discount'),
  };
}

const formatRangeParameter = (name: string, bounds: readonly string[]) =>
  bounds.length > 1 ? [`${name}=${bounds.map(encodeURIComponent).join(',')}`] : [];

/** The listing's first page: whatever changes a listing starts it anew. */
export function formAsPath({ asPath, q, price, range, discount }: FilterRecord) {
  const [base = ''] = asPath.split('?');
  const { searched = '', facets = {} } = q;
  const chosen = Object.entries(facets).flatMap(([facet, values]) =>
    values.map((value) => `:${facet}:${queryPart(value)}`),
  );
  // The path itself may name what is searched for.
  const term = base.includes('/s/') && !chosen.length ? '' : searched;
  const text = queryPart(term) + chosen.join('');
  const parameters = [
    ...(text ? [`q=${encodeURIComponent(text)}`] : []),
    ...formatRangeParameter('price', price),
    ...(price.length > 1 ? formatRangeParameter('range', range) : []),
    ...formatRangeParameter('discount', discount),
  ];
  return parameters.length ? `${base}?${parameters.join('&')}` : base;
}

/** Makes the listing that is shown another one, in place. */
export const applyListingPath = (path: string) => navigationRef.dispatch(CommonActions.setParams({ path }));
