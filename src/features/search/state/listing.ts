/** The current listing: its products, with all pages loaded so far, and its category. */

import { UNBXD_CATEGORY_DATA_REQUEST, UNBXD_LISTING_REQUEST } from '@/config/actionTypes';
import type { ProductPrices } from '@/features/catalogue/state/prices';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { toRecordList } from '@/services/records';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { getFilterData } from './filter';

/** A product in the search service's format. Some of the field names are misspelt there. */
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
  /** The product's other colours, in the format that `getUnbxdSibilingData` parses. */
  sibiling?: string[];
  /** The product's sizes, in the format that `getUnbxdSizeVariants` parses. */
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

/** Values with their product counts: value, count, value, count, … */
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

export interface ListingResponse {
  response?: { products?: readonly UnbxdProduct[]; numberOfProducts?: number };
  facets?: {
    text?: { list?: TextFacet[]; selected?: { facetName?: string }[] };
    range?: { list?: RangeFacet[] };
  };
  stats?: { price?: PriceStats };
  searchMetaData?: { queryParams?: { q?: string } };
  /** Path of the listing. Added by the app. */
  asPath?: string;
  /** Last page that has been loaded, counted from 0. Added by the app. */
  loadMorePage?: number;
  /**
   * Time when the first page was fetched, in milliseconds. Undefined if a link opened the listing at a later page,
   * because the first page is missing then.
   */
  firstPageFetchedAt?: number;
}

/** Requests a page of the listing that the router state describes. */
export interface ListingRequest {
  /** Page number, counted from 0. */
  p: number;
}

export const {
  init: unbxdListingPageInit,
  start: unbxdListingPage,
  success: unbxdListingPageSuccess,
  failure: unbxdListingPageFailure,
} = createRequestActions<ListingRequest, ListingResponse>(UNBXD_LISTING_REQUEST);
export const unbxdListingPageLoadMore = () => ({ type: UNBXD_LISTING_REQUEST.MORE });
export const unbxdListingPageReset = () => ({ type: UNBXD_LISTING_REQUEST.RESET });

/** Replaces the products that `latest` contains in a newer version. All others stay as they are. */
function updateProducts(products: readonly UnbxdProduct[], latest: readonly UnbxdProduct[]) {
  const byId = new Map(latest.map((product) => [product.uniqueId, product]));
  return products.map((product) => (product.uniqueId && byId.get(product.uniqueId)) || product);
}

/**
 * Returns the latest products. Those that were in the list before keep their order, so that the shopper finds where
 * they were. New products follow at the end.
 */
function replaceProducts(products: readonly UnbxdProduct[], latest: readonly UnbxdProduct[]) {
  const byId = new Map(latest.map((product) => [product.uniqueId, product]));
  const remaining = products.flatMap(({ uniqueId }) => byId.get(uniqueId) ?? []);
  return [...new Set([...remaining, ...latest])];
}

/**
 * Adds a page to the listing if it is the last loaded page again, or the next one. Otherwise, the list starts again
 * with this page.
 */
function addPage(listing: ListingResponse, page: ListingResponse): ListingResponse {
  const { loadMorePage: lastPageNumber = 0 } = listing;
  const { loadMorePage: pageNumber = 0, response } = page;
  const newProducts = toRecordList(response?.products);
  const isSameListing = page.asPath === listing.asPath;
  const isLastOrNextPage = pageNumber >= lastPageNumber && pageNumber <= lastPageNumber + 1;
  if (pageNumber === 0 || !isSameListing || !isLastOrNextPage) {
    return { ...page, response: response && { ...response, products: newProducts } };
  }

  const products = listing.response?.products ?? [];
  // A background refresh fetches all pages at once. It replaces the list, unless the list started at a later page.
  const canReplaceAll = listing.firstPageFetchedAt && page.firstPageFetchedAt;
  const { firstPageFetchedAt } = canReplaceAll ? page : listing;
  const mergeProducts = canReplaceAll ? replaceProducts : updateProducts;
  const allProducts =
    pageNumber === lastPageNumber ? mergeProducts(products, newProducts) : [...products, ...newProducts];
  return { ...page, firstPageFetchedAt, response: response && { ...response, products: allProducts } };
}

const stopFetchingMore = <State>(state: State) => ({ ...state, fetchingMore: false });

export const unbxdListingPageReducer = createRequestSlice<ListingResponse, { fetchingMore: boolean }>(
  UNBXD_LISTING_REQUEST,
  {
    keepDataOn: ['INIT', 'REJECTED'],
    dataReducers: { [UNBXD_LISTING_REQUEST.FULFILLED]: addPage },
    extraFields: { fetchingMore: false },
    stateReducers: {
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
/** Checks whether the products still belong to the previous filters, because the new ones haven't been loaded yet. */
export const isListingOutdated = (state: RootState) =>
  getUnbxdListingPageResponse(state).data.asPath !== getFilterData(state).asPath;

/** The configuration has a space at the end of the key "mobile ". */
export const getHitsPerPage = (state: RootState) =>
  getReactConfigStateSelector(state).unbxd?.hitsPerPage?.['mobile '] ?? 12;

/** Checks whether more products can be loaded. Outdated products get no further page, because they will be replaced. */
export const hasMorePages = (state: RootState) => {
  const { loadMorePage = 0, response } = getUnbxdListingPageResponse(state).data;
  const loadedCount = (loadMorePage + 1) * getHitsPerPage(state);
  const isComplete = loadedCount >= (response?.numberOfProducts ?? 0);
  return !isComplete && !isListingOutdated(state);
};

export interface ListingCategory {
  name?: string;
  /** Shape of the category's images: "PORTRAIT", "LANDSCAPE" or "SQUARE". */
  imageFormat?: string;
}

export const {
  init: unbxdCategoryDataInit,
  start: unbxdCategoryDataStart,
  success: unbxdCategoryDataSuccess,
  failure: unbxdCategoryDataFailure,
} = createRequestActions<{ categoryId: string }, ListingCategory>(UNBXD_CATEGORY_DATA_REQUEST);
export const unbxdCategoryDataReset = () => ({ type: UNBXD_CATEGORY_DATA_REQUEST.RESET });
export const unbxdCategoryDataReducer = createRequestSlice<ListingCategory>(UNBXD_CATEGORY_DATA_REQUEST);

export const getUnbxdCategoryData = (state: RootState) => state.unbxdCategoryDataReducer;
