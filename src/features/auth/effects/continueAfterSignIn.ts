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
import { getSignInSignUpReducerData, type LoginRequestData } from '@/services/session/signInOverlay';
import type { UserDetails } from '@/services/session/user';
import { getKey, removeItem, setKey } from '@/services/storage';

/** Loads the shopper's favourites. If the guest tapped a product's heart before the sign-in, changes it first. */
function* changeOrLoadFavourites(loginRequest: LoginRequestData): SagaGenerator<void> {
  const { action, productcode, type, isGuestMoveToFavourites = false } = loginRequest;
  // If the guest wanted to move an item from the basket to the favourites, the basket's worker does that.
  const hasTappedHeart = action === 'fav' && !isGuestMoveToFavourites;
  if (hasTappedHeart && productcode && type) {
    // The worker for this action also loads all favourites.
    yield* put(favRequest({ productcode, type }));
  } else {
    yield* put(getAllFavRequest({ ts: yield* select(getUserFavTS) }));
  }
}

/** Refreshes the cart and the delivery location. Only the basket page needs this. The home page reloads by itself. */
function* refreshCartAndLocation(sourcePage: string): SagaGenerator<void> {
  yield* put(updateUserCartPagePostLogin());
  const pincode = yield* call(getKey<string>, COOKIE_NAME_FOR_PIN_CODE);
  yield* put(personalisationGetGeoSegmentInit());
  yield* put(personalisationGetGeoSegment({ pincode, page: sourcePage }));
}

/** Shows the benefits of the membership to shoppers who aren't members. */
function* inviteToMembership(sourcePage: string): SagaGenerator<void> {
  const segments = yield* select(getGeoUserSegmentData);
  const { showMembershipInfoModalOnLogin } = yield* select(getReactConfigStateSelector);
  const isMember = segments.includes('MEMBERSHIP');
  const isOfferedOnPage = ['cart', 'membership'].includes(sourcePage.toLowerCase());
  if (showMembershipInfoModalOnLogin && !isMember && !isOfferedOnPage) yield* put(showMembershipInfoModal());
}

/**
 * Continues what the shopper was doing when the app asked them to sign in: adding a favourite, for example.
 * `sourcePage` is the page on which they have opened the sign-in.
 */
export function* continueAfterSignIn(sourcePage: string, user: UserDetails): SagaGenerator<void> {
  const loginRequest = yield* select(getSignInSignUpReducerData);
  if (loginRequest.href) yield* call(navigate, loginRequest.href);
  yield* changeOrLoadFavourites(loginRequest);
  if (sourcePage === 'Cart') yield* refreshCartAndLocation(sourcePage);
  if (sourcePage === 'instoreCart') yield* put({ type: INSTORE_GET_CART.START, payload: {} });

  const wasWritingReview = loginRequest.from === 'PDP reviews';
  // On an iPhone, the reviews had to close before the sign-in could open, so open them again.
  if (wasWritingReview && isIOS()) {
    yield* put(BUILD_CONCEPT === CONCEPT_NESTERRA ? openReviewDialog() : showReviewModal());
  }

  // At its next start, the app chooses its icon by this value.
  if (user.isLoyal) yield* call(setKey, 'USER_IS_MEMBER', 'true');
  else yield* call(removeItem, 'USER_IS_MEMBER');
  yield* inviteToMembership(sourcePage);
}
