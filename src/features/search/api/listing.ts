import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT } from '@/config/build';
import { buildUrl, getAppId, request } from '@/services/http';
import type { ListingRouteQuery } from '@/services/navigation/routerState';
import { parseListingQuery, slugToTerm } from '../state/filter';
import type { ListingAnswer, ListingCategory, UnbxdProduct } from '../state/listing';
import { searchRequest } from './searchService';

/** What the service calls the orders of a listing. Without one it sorts by relevance. */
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

const createRangeFilter = (facet: string, bounds = '') => {
  const [from = Number.NaN, to = Number.NaN] = bounds.split(',').map(Number);
  return from <= to ? [`${facet}:[${from} TO ${to}]`] : [];
};

/** What is searched for, what narrows it and how it is sorted, as the service takes it. */
export function getFormattedQuery({ page, q, sid = '', discount, price }: ListingRouteQuery) {
  const { term, facets } = parseListingQuery(q);
  const [order = ''] = facets.get('index') ?? [];
  facets.delete('index');
  return {
    q: page === 'c' ? undefined : (page === 's' ? slugToTerm(sid) : term) || '*',
    filter: [
      ...[...facets].map(([facet, values]) =>
        values.map((value) => `${facet}:${JSON.stringify(value)}`).join(' OR '),
      ),
      ...createRangeFilter('percentageDiscount', discount),
      ...createRangeFilter('price', price),
    ],
    sort: SORT_PARAMETERS.get(order),
  };
}

export function unbxdListingPageApi(query: ListingRouteQuery, rows: number, customerPK?: string) {
  const { filter, ...search } = getFormattedQuery(query);
  const category = query.page === 'c' && {
    pagetype: 'boolean',
    p: `allCategories_uFilter:${query.cid}`,
  };
  return searchRequest<ListingAnswer>(
    category ? 'category' : 'search',
    {
      rows,
      page: query.p + 1,
      ...search,
      ...category,
      facet: true,
      selectedfacet: true,
      'facet.multiselect': true,
      fields: PRODUCT_FIELDS.join(),
      filter: [...filter, 'inStock:"1"', 'approvalStatus:"1"'],
      stats: 'price',
    },
    customerPK,
  );
}

export const unbxdCategoryDataApi = ({ categoryId }: { categoryId: string }) =>
  request<ListingCategory>(
    buildUrl(getApiBaseUrl(BUILD_CONCEPT), 'unbxd/category', { appId: getAppId(), categoryId }),
    { apiName: 'unbxdCategoryApi' },
  );
