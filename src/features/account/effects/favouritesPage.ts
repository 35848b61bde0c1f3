/** Brings a page of the shopper's favourites, and removes one from it. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import {
  COOKIE_NAME_FOR_GEOSEGMENT,
  REMOVE_ITEM_FROM_FAVOURITE_LIST_API_METHOD_NAME,
} from '@/config/appConstants';
import { favApi } from '@/features/catalogue/api/favouriteCodes';
import { setFavourite } from '@/features/catalogue/effects/favouriteCodes';
import { getAllFavRequest, getUserFavTS } from '@/features/catalogue/state/favouriteCodes';
import { convertUserSegmentArrayToQueryParam } from '@/features/location/api/segmentQuery';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import { logForDeveloper } from '@/platform/log';
import { isClientError } from '@/services/http';
import { toList } from '@/services/records';
import { requestAsShopper } from '@/services/session/shopper';
import { getKey } from '@/services/storage';
import { withLoadingState } from '@/services/withCleanup';
import { type StartAction, watch } from '@/services/workers';
import { type FavouritesResponse, fetchLoginUserFavouriteListApi } from '../api/favouritesPage';
import {
  FAVOURITE_PAGE_SIZE,
  type FavouriteEntry,
  type FavouritesRequest,
  GET_USER_FAVOURITE_ITEMS,
  getUserFavouriteItems,
  getUserFavouritesData,
  hideFavouritesProcessing,
  REMOVE_FAVOURITE_ITEM,
  type removeFavouriteItem,
  resetRemoveFavouriteItem,
  setRemoveFavouriteItem,
  setUserFavouriteItems,
  showFavouritesProcessing,
} from '../state/favouritesPage';

export function* favouritesOn<Entry>(page: FavouritesRequest): SagaGenerator<FavouritesResponse<Entry>> {
  const geoSegment = yield* call(getKey<string>, COOKIE_NAME_FOR_GEOSEGMENT);
  const segments = convertUserSegmentArrayToQueryParam(yield* select(getGeoUserSegmentData), geoSegment);
  return yield* requestAsShopper(fetchLoginUserFavouriteListApi<Entry>, { ...page, segments });
}

const EMPTY_PAGINATION = { currentPage: 0, pageSize: FAVOURITE_PAGE_SIZE, totalPages: 0, totalResults: 0 };

/** Where all that stood on the page was removed elsewhere, the last page that there still is. */
function* fetchNearestPage(asked: FavouritesRequest) {
  const answer = yield* favouritesOn<FavouriteEntry>(asked);
  const last = (answer.pagination?.totalPages ?? 0) - 1;
  const isBeyond = last >= 0 && last < (asked.currentPage ?? 0);
  return isBeyond ? yield* favouritesOn<FavouriteEntry>({ ...asked, currentPage: last }) : answer;
}

export const watchGetAllUserFavouriteRequest = watch(
  GET_USER_FAVOURITE_ITEMS,
  'latest',
  function* handleFavouritesPage({ payload, isBackgroundRefresh }: StartAction<FavouritesRequest>) {
    const nothing = { pagination: {}, wishListEntries: [] };
    if (!isBackgroundRefresh) yield* put(setUserFavouriteItems({ apiStatus: 'LOADING', ...nothing }));
    try {
      const { pagination = EMPTY_PAGINATION, wishlistEntries } = yield* fetchNearestPage(payload);
      const wishListEntries = [...toList(wishlistEntries)];
      yield* put(setUserFavouriteItems({ apiStatus: 'SUCCESS', pagination, wishListEntries }));
    } catch (error) {
      if (isBackgroundRefresh) throw error;
      logForDeveloper(error);
      yield* put(setUserFavouriteItems({ apiStatus: 'ERROR', ...nothing }));
    }
  },
);

/** The next favourites move up. A page that has lost its only one is left for the page before. */
function* reloadAfterRemoval({ currentPage = 0, ...page }: FavouritesRequest): SagaGenerator<void> {
  const { wishListEntries } = yield* select(getUserFavouritesData);
  const isEmptied = wishListEntries.length === 1 && currentPage > 0;
  yield* put(getUserFavouriteItems({ ...page, currentPage: isEmptied ? currentPage - 1 : currentPage }));
}

export const watchRemoveUserFavRequest = watch(
  REMOVE_FAVOURITE_ITEM,
  'latest',
  ({ payload: { productCode: itemCode, ...page } }: ReturnType<typeof removeFavouriteItem>) =>
    withLoadingState(showFavouritesProcessing, hideFavouritesProcessing, function* handleRemoval() {
      const apiName = REMOVE_ITEM_FROM_FAVOURITE_LIST_API_METHOD_NAME;
      yield* put(setRemoveFavouriteItem({ apiStatus: 'LOADING', itemCode }));
      try {
        const removal = { productcode: itemCode, type: 'REMOVE', apiName } as const;
        // It may be done, and is done no worse a second time.
        const { success } = yield* requestAsShopper(favApi, removal, (error) => !isClientError(error));
        if (success !== true) throw new Error('Still there');
        yield* reloadAfterRemoval(page);
        yield* put(resetRemoveFavouriteItem());
        yield* setFavourite(itemCode, false);
        yield* put(getAllFavRequest({ ts: yield* select(getUserFavTS) }));
      } catch (error) {
        logForDeveloper(error);
        yield* put(setRemoveFavouriteItem({ apiStatus: 'ERROR', itemCode }));
      }
    }),
);
