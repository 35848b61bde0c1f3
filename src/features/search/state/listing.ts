/** The products of a listing, with all pages loaded so far, and the category that they belong to. */

import type { RouterRecord } from '@/app/navigation/routerState';
import { requestActions, requestSlice } from '@/app/requestState';
import type { RootState } from '@/app/store/reducers';
import { UNBXD_CATEGORY_DATA_REQUEST, UNBXD_LISTING_REQUEST } from '@/config/actionTypes';

/** A product as the search service stores it, odd spellings included. */
export interface UnbxdProduct {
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
  childDetail?: unknown;
  imageUrl?: string[];
  gallaryImages?: string[];
  badgeVisible?: string[];
  sislogo?: string;
  inStock?: string;
  approvalStatus?: string;
  stats?: unknown;
  percentageDiscount?: number;
  price?: number;
  wasPrice?: number;
  employeePrice?: number;
  membershipPrice?: number;
  bestPrice?: number;
  employeeBestPrice?: number;
  membershipBestPrice?: number;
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
  response?: { products?: UnbxdProduct[]; numberOfProducts?: number };
  facets?: {
    text?: { list?: TextFacet[]; selected?: { facetName?: string }[] };
    range?: { list?: RangeFacet[] };
  };
  stats?: { price?: PriceStats };
  searchMetaData?: { queryParams?: { q?: string } };
  /** The page that this answer holds, counted from 0; added by the app. */
  loadMorePage?: number;
}

export interface UnbxdDeviceType {
  type?: string;
  os?: string;
  source?: string;
}

export interface ListingRequest {
  /** The ready-made part of the query that the listing's path asks for. */
  query: string;
  rows: number;
  router: RouterRecord;
  page: 'c' | 's' | 'search';
  cid: string;
  /** Counted from 1. */
  loadPage: number;
  unbxdUserId: string;
  unbxdDeviceType: UnbxdDeviceType;
  isCategoryPage: boolean;
  isFilterApplied: boolean;
}

export const {
  init: unbxdListingPageInit,
  start: unbxdListingPage,
  success: unbxdListingPageSuccess,
  failure: unbxdListingPageFailure,
} = requestActions<ListingRequest, ListingAnswer>(UNBXD_LISTING_REQUEST);
export const unbxdListingPageLoadMore = () => ({ type: UNBXD_LISTING_REQUEST.MORE });
export const unbxdListingPageReset = () => ({ type: UNBXD_LISTING_REQUEST.RESET });

/** The next page goes below those loaded. A page that is there already changes nothing; going back starts anew. */
function withPage(loaded: ListingAnswer, answer: ListingAnswer): ListingAnswer {
  const page = answer.loadMorePage ?? 0;
  const lastPage = loaded.loadMorePage ?? 0;
  if (page <= 0 || page === lastPage - 1) return { ...answer, loadMorePage: page };
  const above = loaded.response?.products ?? [];
  const products = page === lastPage ? above : [...above, ...(answer.response?.products ?? [])];
  return { ...answer, response: { ...answer.response, products }, loadMorePage: page };
}

const loadedMore = <State>(state: State) => ({ ...state, fetchingMore: false });

export const unbxdListingPageReducer = requestSlice<ListingAnswer, { fetchingMore: boolean }>(
  UNBXD_LISTING_REQUEST,
  {
    keepDataOn: ['INIT'],
    answers: { [UNBXD_LISTING_REQUEST.FULFILLED]: withPage },
    extra: { fetchingMore: false },
    cases: {
      [UNBXD_LISTING_REQUEST.INIT]: loadedMore,
      [UNBXD_LISTING_REQUEST.MORE]: (state) => ({ ...state, fetchingMore: true }),
      [UNBXD_LISTING_REQUEST.FULFILLED]: loadedMore,
      [UNBXD_LISTING_REQUEST.REJECTED]: loadedMore,
    },
  },
);

export const getUnbxdListingPageResponse = (state: RootState) => state.unbxdListingPageReducer;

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
