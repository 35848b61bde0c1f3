import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT } from '@/config/build';
import { buildUrl, getAppPlatform, request } from '@/services/http';
import type { ListingRouteQuery } from '@/services/navigation/routerState';
import { parseListingQuery, slugToTerm } from '../state/filter';
import type { ListingCategory, ListingResponse, UnbxdProduct } from '../state/listing';
import { fetchFromSearchService } from './searchService';

/**
 * Values of the search service's `sort` parameter, by the name of the sort order in a listing's path. Without the
 * parameter, the service sorts by relevance.
 */
const SORT_PARAMETERS = new Map([
  ['recent-products', 'createDate desc'],
  ['discount', 'percentageDiscount desc'],
  ['price', 'price asc'],
  ['price-revers', 'price desc'],
  ['name', 'name asc'],
]);

const PRODUCT_FIELDS: readonly (keyof UnbxdProduct)[] = [
  'concept',
  'createDate',
  'employeePrice',
  'isConceptDelivery',
  'name',
  'percentageDiscount',
  'productType',
  'productCode',
  'color',
  'sibiling',
  'price',
  'productUrl',
  'childDetail',
  'summary',
  'uniqueId',
  'wasPrice',
  'imageUrl',
  'gallaryImages',
  'badgeVisible',
  'inStock',
  'approvalStatus',
  'stats',
  'sislogo',
  'membershipPrice',
  'employeeBestPrice',
  'membershipBestPrice',
  'bestPrice',
];

/** Returns a list with a filter such as "price:[100 TO 900]", or an empty list if the range is missing or invalid. */
const createRangeFilters = (facet: string, range = '') => {
  const [from = Number.NaN, to = Number.NaN] = range.split(',').map(Number);
  const isValid = from <= to;
  return isValid ? [`${facet}:[${from} TO ${to}]`] : [];
};

/** Converts the query of a listing's path to the search service's parameters. */
export function toSearchParameters({ page, q, sid = '', discount, price }: ListingRouteQuery) {
  const { term, facets } = parseListingQuery(q);
  // The path stores the sort order like a facet, under the name "index".
  const [sortOrder = ''] = facets.get('index') ?? [];
  facets.delete('index');
  const facetFilters = [...facets].map(([facet, values]) =>
    values.map((value) => `${facet}:${JSON.stringify(value)}`).join(' OR '),
  );
  // A path such as "/s/red-shirts" contains the term itself, not in `q`. The term "*" finds all products.
  const searchTerm = (page === 's' ? slugToTerm(sid) : term) || '*';
  const isCategory = page === 'c';
  return {
    q: isCategory ? undefined : searchTerm,
    filter: [
      ...facetFilters,
      ...createRangeFilters('percentageDiscount', discount),
      ...createRangeFilters('price', price),
    ],
    sort: SORT_PARAMETERS.get(sortOrder),
  };
}

/** Fetches one page of a listing. `customerPK` is the id of a signed-in shopper. */
export function fetchListingPage(query: ListingRouteQuery, rows: number, customerPK?: string) {
  const { filter, ...search } = toSearchParameters(query);
  const isCategory = query.page === 'c';
  const categoryParameters = isCategory && {
    pagetype: 'boolean',
    p: `allCategories_uFilter:${query.cid}`,
  };
  return fetchFromSearchService<ListingResponse>(
    isCategory ? 'category' : 'search',
    {
      rows,
      page: query.p + 1,
      ...search,
      ...categoryParameters,
      facet: true,
      selectedfacet: true,
      'facet.multiselect': true,
      fields: PRODUCT_FIELDS.join(),
      filter: [...filter, 'inStock:"1"', 'approvalStatus:"1"'],
      stats: 'price',
    },
    { customerPK },
  );
}

export const fetchListingCategory = ({ categoryId }: { categoryId: string }) =>
  request<ListingCategory>(
    buildUrl(getApiBaseUrl(BUILD_CONCEPT), 'unbxd/category', { appId: getAppPlatform(), categoryId }),
    { apiName: 'unbxdCategoryApi' },
  );

/** Names under which the web shop uses this code. */
export {
  fetchListingCategory as unbxdCategoryDataApi,
  fetchListingPage as unbxdListingPageApi,
  toSearchParameters as getFormattedQuery,
};
