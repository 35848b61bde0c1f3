/** Continues what the shopper was doing when the app asked them to sign in, for example adding a favourite. */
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

function* updateFavourites(request: LoginRequestData): SagaGenerator<void> {
  const { action, productcode, type, isGuestMoveToFavourites = false } = request;
  // Items that a guest wants to move from the basket to the favourites are moved by the basket's worker.
  const hasTappedHeart = action === 'fav' && !isGuestMoveToFavourites;
  if (hasTappedHeart && productcode && type) {
    // The worker for this action also loads the other favourites after the change.
    yield* put(favRequest({ productcode, type }));
  } else {
    yield* put(getAllFavRequest({ ts: yield* select(getUserFavTS) }));
  }
}

/** Refreshes the cart and the delivery location. The home page needs no such refresh, because it reloads by itself. */
function* refreshBasket(source: string): SagaGenerator<void> {
  yield* put(updateUserCartPagePostLogin());
  const pincode = yield* call(getKey<string>, COOKIE_NAME_FOR_PIN_CODE);
  yield* put(personalisationGetGeoSegmentInit());
  yield* put(personalisationGetGeoSegment({ pincode, page: source }));
}

/** Shows what the membership offers, unless the shopper is a member or comes from a page that already offers it. */
function* inviteToMembership(source: string): SagaGenerator<void> {
  const segments = yield* select(getGeoUserSegmentData);
  const { showMembershipInfoModalOnLogin } = yield* select(getReactConfigStateSelector);
  const isMember = segments.includes('MEMBERSHIP');
  const isFromOffer = ['cart', 'membership'].includes(source.toLowerCase());
  if (showMembershipInfoModalOnLogin && !isMember && !isFromOffer) yield* put(showMembershipInfoModal());
}

/** `source` is the page that has opened the sign-in. */
export function* resumeInterruptedTask(source: string, user: UserDetails): SagaGenerator<void> {
  const request = yield* select(getSignInSignUpReducerData);
  if (request.href) yield* call(navigate, request.href);
  yield* updateFavourites(request);
  if (source === 'Cart') yield* refreshBasket(source);
  if (source === 'instoreCart') yield* put({ type: INSTORE_GET_CART.START, payload: {} });

  const wasWritingReview = request.from === 'PDP reviews';
  if (wasWritingReview && isIOS()) {
    yield* put(BUILD_CONCEPT === CONCEPT_NESTERRA ? openReviewDialog() : showReviewModal());
  }

  if (user.isLoyal) yield* call(setKey, 'USER_IS_MEMBER', 'true');
  else yield* call(removeItem, 'USER_IS_MEMBER');
  yield* inviteToMembership(source);
}
