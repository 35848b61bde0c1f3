import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { UBER_HOME_PAGE_REQUEST } from '@/config/actionTypes';
import { createSegmentQuery } from '@/features/location/api/segmentQuery';
import { loadLocationAndSegments } from '@/features/location/effects/locationAndSegments';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { isShopperSignedIn } from '@/services/session/userStatus';
import { removeStoredValue, storeValue } from '@/services/storage';
import { watch } from '@/services/workers';
import type { RootState } from '@/shell/store/reducers';
import { fetchHomePage } from '../api/homePage';
import { homePageFailure, homePageSuccess } from '../state/homePage';

/** Saves whether the shopper is a member. The next start of the app chooses the app's icon by this. */
function* updateSavedMembership(): SagaGenerator<void> {
  const { data, fetched, error } = yield* select((state: RootState) => state.landingPageReducer);
  if (data.isLoyal) {
    yield* call(storeValue, 'USER_IS_MEMBER', 'true');
    return;
  }
  const hasValidResponse = fetched && !error;
  const isMembershipUnknown = !hasValidResponse && (yield* call(isShopperSignedIn));
  // A signed-in shopper keeps the saved status. A guest is never a member.
  if (isMembershipUnknown) return;
  yield* call(removeStoredValue, 'USER_IS_MEMBER');
}

function* loadHomePage(): SagaGenerator<void> {
  try {
    const { location, segments } = yield* loadLocationAndSegments();
    const segmentQuery = createSegmentQuery(segments?.segmentData, location?.geosegment);
    const page = yield* requestAsShopper(fetchHomePage, segmentQuery);
    yield* put(homePageSuccess({ ...page, loadedAt: Date.now() }));
    yield* updateSavedMembership();
  } catch (error) {
    yield* put(homePageFailure(toApiFailure(error)));
  }
}

/** A new request cancels the previous one, which may be for another delivery location or another shopper. */
export const watchUberHomePage = watch(UBER_HOME_PAGE_REQUEST.START, 'latest', loadHomePage);
