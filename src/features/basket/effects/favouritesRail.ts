/** The favourites that the basket offers below its rows. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { COOKIE_NAME_FOR_GEOSEGMENT } from '@/config/appConstants';
import { convertUserSegmentArrayToQueryParam } from '@/features/location/api/segmentQuery';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import { listOf } from '@/services/records';
import { askAsShopper } from '@/services/session/shopper';
import { getKey } from '@/services/storage';
import { watch } from '@/services/workers';
import { fetchUserFavouriteListApi } from '../api/favouritesRail';
import { GET_USER_FAVIOURATE_ITEMS } from '../state/actionTypes';
import { userFaviourateItemsFailure, userFaviourateItemsSuccess } from '../state/favourites';

/** With more favourites than this, the last tile leads to their own page. */
const SHOWN = 10;

export function* fetchRail(): SagaGenerator<void> {
  const geoSegment = yield* call(getKey<string>, COOKIE_NAME_FOR_GEOSEGMENT);
  const segments = convertUserSegmentArrayToQueryParam(yield* select(getGeoUserSegmentData), geoSegment);
  const { wishlistEntries, pagination } = yield* askAsShopper(fetchUserFavouriteListApi, { segments });
  const totalResults = pagination?.totalResults ?? 0;
  const more = totalResults > SHOWN ? [{ type: 'allfavcard' } as const] : [];
  yield* put(userFaviourateItemsSuccess({ items: [...listOf(wishlistEntries), ...more], totalResults }));
}

export const watchUserFavCartPageRequest = watch(
  GET_USER_FAVIOURATE_ITEMS,
  'latest',
  function* handleUserFavCartPageRequest() {
    try {
      yield* fetchRail();
    } catch (error) {
      yield* put(userFaviourateItemsFailure({ message: error instanceof Error ? error.message : '' }));
    }
  },
);
