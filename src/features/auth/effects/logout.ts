/** Ends a session: the services are told, then the phone forgets the shopper. */
import type { UnknownAction } from 'redux';
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { LOGOUT_API } from '@/config/actionTypes';
import {
  COOKIE_NAME_FOR_ADDRESSID,
  COOKIE_NAME_FOR_CITY,
  COOKIE_NAME_FOR_GEOSEGMENT,
  COOKIE_NAME_FOR_PIN_CODE,
} from '@/config/appConstants';
import { RESET_BASKET_PAGE_STATE } from '@/features/basket/state/actionTypes';
import {
  createCartInit,
  resetCartDetailsState,
  resetCartInfoState,
} from '@/features/basket/state/headerCart';
import { allFavRequestInit } from '@/features/catalogue/state/favouriteCodes';
import { setHomePageReloadFlag } from '@/features/home/state/homePage';
import { resetUserAddresses } from '@/features/location/state/addresses';
import { resetUserSelectedData } from '@/features/location/state/chosenLocation';
import { resetPersonalisationGetGeoSegmentState } from '@/features/location/state/geoSegment';
import { resetPersonalisationGetGeoUserSegmentState } from '@/features/location/state/userSegments';
import { landingPageReset } from '@/features/loyalty/state/landingPage';
import { membershipProfileInit } from '@/features/loyalty/state/membership';
import { moengage } from '@/platform/moengage';
import { ApiError, failureOf } from '@/services/http';
import { kvzIdToGaEvent } from '@/services/reports';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import {
  type LogoutRequest,
  logoutFailure,
  logoutHideLoader,
  logoutSuccess,
} from '@/services/session/logout';
import { askAsShopper } from '@/services/session/shopper';
import { userRequestInitState } from '@/services/session/user';
import { removeItems } from '@/services/storage';
import { type StartAction, watch } from '@/services/workers';
import * as signIn from '../api/signIn';

const SESSION_KEYS = [
  '_kvnub',
  'loggedIn_access_token',
  '_kvnuh',
  '_kvnmobile',
  '_kvnemail',
  '_kvnuemp',
  'loginType',
  'loggedIn_refresh_token',
  COOKIE_NAME_FOR_PIN_CODE,
  COOKIE_NAME_FOR_CITY,
  COOKIE_NAME_FOR_GEOSEGMENT,
  COOKIE_NAME_FOR_ADDRESSID,
  '_kvzid',
  'latest_banner_clicked',
  'USER_IS_MEMBER',
];

const RESETS: readonly UnknownAction[] = [
  resetPersonalisationGetGeoSegmentState(),
  resetPersonalisationGetGeoUserSegmentState(),
  membershipProfileInit(),
  resetUserSelectedData(),
  resetUserAddresses(),
  userRequestInitState(),
  landingPageReset(),
  resetCartInfoState(),
  createCartInit(),
  resetCartDetailsState(),
  { type: RESET_BASKET_PAGE_STATE },
  allFavRequestInit(),
  logoutHideLoader(),
  setHomePageReloadFlag(true),
];

function* forgetShopper(): SagaGenerator<void> {
  yield* call(removeItems, SESSION_KEYS);
  for (const reset of RESETS) yield* put(reset);
  yield* call(moengage.logout);
  void kvzIdToGaEvent({ loyaltyCardNumber: 'undefined' });
  void triggerUnbxdEvent({ data: {}, action: 'visitor' });
}

export const watchLogout = watch(
  LOGOUT_API.START,
  'every',
  function* handleLogout({ payload }: StartAction<LogoutRequest>) {
    if (payload.from !== 'tokenExpirySaga') {
      try {
        const answer = yield* askAsShopper(signIn.logout, payload);
        if (!answer.success) {
          throw new ApiError({ status: 200, ok: false, statusText: 'Logout failed', body: answer });
        }
        yield* put(logoutSuccess(answer));
      } catch (error) {
        yield* put(logoutHideLoader());
        yield* put(logoutFailure(failureOf(error)));
        return;
      }
    }
    yield* forgetShopper();
  },
);
