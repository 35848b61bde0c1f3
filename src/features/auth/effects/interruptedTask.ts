/** Brings a shopper who has signed in back to what they were doing. Other features' workers do the work. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { CONCEPT_NESTERRA, COOKIE_NAME_FOR_PIN_CODE } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { updateUserCartPagePostLogin } from '@/features/basket/state/requests';
import { favRequest, getAllFavRequest, getUserFavTS } from '@/features/catalogue/state/favouriteCodes';
import { INSTORE_GET_CART } from '@/features/instore/state/actionTypes';
import {
  personalisationGetGeoSegment,
  personalisationGetGeoSegmentInit,
} from '@/features/location/state/geoSegment';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import { showMembershipInfoModal } from '@/features/loyalty/state/membershipDrawer';
import { openReviewDialog, showReviewModal } from '@/features/product/state/productDialogs';
import { isIOS } from '@/services/apiUtils';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { navigate } from '@/services/navigation/navigation';
import { getSignInSignUpReducerData } from '@/services/session/signInOverlay';
import type { UserDetails } from '@/services/session/user';
import { getKey, removeItem, setKey } from '@/services/storage';

/** `source`: where the login was asked for. */
export function* finishInterruptedTask(source: string, user: UserDetails): SagaGenerator<void> {
  const request = yield* select(getSignInSignUpReducerData);
  const { action, href, productcode, type, isGuestMoveToFavourites = false } = request;

  if (href) yield* call(navigate, href);

  if (action === 'fav' && productcode && type && !isGuestMoveToFavourites) {
    // Fetches the other favourites too, once the change is made.
    yield* put(favRequest({ productcode, type }));
  } else {
    yield* put(getAllFavRequest({ ts: yield* select(getUserFavTS) }));
  }

  // The home page finds the shopper's place by itself.
  if (source === 'Cart') {
    yield* put(updateUserCartPagePostLogin());
    const pincode = yield* call(getKey<string>, COOKIE_NAME_FOR_PIN_CODE);
    yield* put(personalisationGetGeoSegmentInit());
    yield* put(personalisationGetGeoSegment({ pincode, page: source }));
  }
  if (source === 'instoreCart') yield* put({ type: INSTORE_GET_CART.START, payload: {} });

  if (isIOS() && request.from === 'PDP reviews') {
    yield* put(BUILD_CONCEPT === CONCEPT_NESTERRA ? openReviewDialog() : showReviewModal());
  }

  if (user.isLoyal) yield* call(setKey, 'USER_IS_MEMBER', 'true');
  else yield* call(removeItem, 'USER_IS_MEMBER');
  const segments = yield* select(getGeoUserSegmentData);
  const { showMembershipInfoModalOnLogin } = yield* select(getReactConfigStateSelector);
  const cameForMembership = ['cart', 'membership'].includes(source.toLowerCase());
  if (showMembershipInfoModalOnLogin && !cameForMembership && !segments.includes('MEMBERSHIP')) {
    yield* put(showMembershipInfoModal());
  }
}
