/** The products of a listing, with all pages loaded so far, and the category that they belong to. */

import { UNBXD_CATEGORY_DATA_REQUEST, UNBXD_LISTING_REQUEST } from '@/config/actionTypes';
import type { ProductPrices } from '@/features/catalogue/state/prices';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { toRecordList } from '@/services/records';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { getFilterData } from './filter';

/** A product as the search service stores it, odd spellings included. */
export interface UnbxdProduct extends ProductPrices {
  concept?: string;
  createDate?: string;
  isConceptDelivery?: boolean | string;
  name?: string;
  manufacturerName?: string;
  productType?: string;
  productCode?: string;
  uniqueId?: string;
  productUrl?: string;
  summary?: string;
  color?: string[];
  /** The product's other colours, each in one text. */
  sibiling?: string[];
  /** Its sizes, each in one text. */
  childDetail?: string[];
  imageUrl?: string[];
  gallaryImages?: string[];
  badgeVisible?: string[];
  sislogo?: string;
  inStock?: string;
  approvalStatus?: string;
  stats?: unknown;
  percentageDiscount?: number;
}

/** Value, count, value, count, … */
export type FlatCounts = (string | number)[];

interface Facet<Values> {
  facetName: string;
  displayName: string;
  values?: Values;
  position?: number;
}
export type TextFacet = Facet<FlatCounts>;
export type RangeFacet = Facet<{ counts?: FlatCounts }>;

export interface PriceStats {
  min?: number;
  max?: number;
}

export interface ListingAnswer {
  response?: { products?: readonly UnbxdProduct[]; numberOfProducts?: number };
  facets?: {
    text?: { list?: TextFacet[]; selected?: { facetName?: string }[] };
    range?: { list?: RangeFacet[] };
  };
  stats?: { price?: PriceStats };
  searchMetaData?: { queryParams?: { q?: string } };
  /** The path of the listing that this belongs to, and the last page that it holds, from 0; added by the app. */
  asPath?: string;
  loadMorePage?: number;
  /**
   * When the first page was fetched, in milliseconds. Undefined for a list that a link opened at a later page, because it
   * lacks the first.
   */
  firstPageFetchedAt?: number;
}

/** Which page of the listing that the router record names, counted from 0. */
export interface ListingRequest {
  p: number;
}

export const {
  init: unbxdListingPageInit,
  start: unbxdListingPage,
  success: unbxdListingPageSuccess,
  failure: unbxdListingPageFailure,
} = requestActions<ListingRequest, ListingAnswer>(UNBXD_LISTING_REQUEST);
export const unbxdListingPageLoadMore = () => ({ type: UNBXD_LISTING_REQUEST.MORE });
export const unbxdListingPageReset = () => ({ type: UNBXD_LISTING_REQUEST.RESET });

/** Updates products of which a newer version has come, and leaves all others as they are. */
function updateProducts(products: readonly UnbxdProduct[], latest: readonly UnbxdProduct[]) {
  const byId = new Map(latest.map((product) => [product.uniqueId, product]));
  return products.map((product) => (product.uniqueId && byId.get(product.uniqueId)) || product);
}

/**
 * Returns the latest products. Those that were in the list before keep their order, so that the shopper finds their place
 * again, and new ones follow.
 */
function replaceProducts(products: readonly UnbxdProduct[], latest: readonly UnbxdProduct[]) {
  const byId = new Map(latest.map((product) => [product.uniqueId, product]));
  const remaining = products.flatMap(({ uniqueId }) => byId.get(uniqueId) ?? []);
  return [...new Set([...remaining, ...latest])];
}

/** The next page goes below those loaded, and these may come again. Any other starts the list anew. */
function addPage(loaded: ListingAnswer, answer: ListingAnswer): ListingAnswer {
  const { asPath, loadMorePage: page = 0, response } = answer;
  const { loadMorePage: lastPage = 0 } = loaded;
  const above = loaded.response?.products ?? [];
  const own = toRecordList(response?.products);
  const isNew = page === 0 || asPath !== loaded.asPath || page < lastPage || page > lastPage + 1;
  if (isNew) return { ...answer, response: response && { ...response, products: own } };

  const hasAllPages = loaded.firstPageFetchedAt && answer.firstPageFetchedAt;
  const { firstPageFetchedAt } = hasAllPages ? answer : loaded;
  const joinProducts = hasAllPages ? replaceProducts : updateProducts;
  const products = page === lastPage ? joinProducts(above, own) : [...above, ...own];
  return { ...answer, firstPageFetchedAt, response: response && { ...response, products } };
}

const stopFetchingMore = <State>(state: State) => ({ ...state, fetchingMore: false });

export const unbxdListingPageReducer = requestSlice<ListingAnswer, { fetchingMore: boolean }>(
  UNBXD_LISTING_REQUEST,
  {
    keepDataOn: ['INIT', 'REJECTED'],
    answers: { [UNBXD_LISTING_REQUEST.FULFILLED]: addPage },
    extra: { fetchingMore: false },
    cases: {
      [UNBXD_LISTING_REQUEST.INIT]: stopFetchingMore,
      [UNBXD_LISTING_REQUEST.MORE]: (state) => ({ ...state, fetchingMore: true }),
      [UNBXD_LISTING_REQUEST.FULFILLED]: stopFetchingMore,
      [UNBXD_LISTING_REQUEST.REJECTED]: stopFetchingMore,
    },
  },
);

export const getUnbxdListingPageResponse = (state: RootState) => state.unbxdListingPageReducer;
export const listingPage = {
  init: unbxdListingPageInit,
  start: unbxdListingPage,
  read: getUnbxdListingPageResponse,
};
/** Until the answer to the shopper's last choice is there, products and counts are those from before it. */
export const isListingOutdated = (state: RootState) =>
  getUnbxdListingPageResponse(state).data.asPath !== getFilterData(state).asPath;

export const getHitsPerPage = (state: RootState) =>
  getReactConfigStateSelector(state).unbxd?.hitsPerPage?.['mobile '] ?? 12;
/** Nothing more comes below products that are about to give way to others. */
export const hasMorePages = (state: RootState) => {
  const { loadMorePage = 0, response } = getUnbxdListingPageResponse(state).data;
  const isWhole = (loadMorePage + 1) * getHitsPerPage(state) >= (response?.numberOfProducts ?? 0);
  return !isWhole && !isListingOutdated(state);
};

export interface ListingCategory {
  name?: string;
  /** The shape of the category's pictures: "PORTRAIT", "LANDSCAPE" or "SQUARE". */
  imageFormat?: string;
}

export const {
  init: unbxdCategoryDataInit,
  start: unbxdCategoryDataStart,
  success: unbxdCategoryDataSuccess,
  failure: unbxdCategoryDataFailure,
} = requestActions<{ categoryId: string }, ListingCategory>(UNBXD_CATEGORY_DATA_REQUEST);
export const unbxdCategoryDataReset = () => ({ type: UNBXD_CATEGORY_DATA_REQUEST.RESET });
export const unbxdCategoryDataReducer = requestSlice<ListingCategory>(UNBXD_CATEGORY_DATA_REQUEST);

export const getUnbxdCategoryData = (state: RootState) => state.unbxdCategoryDataReducer;
