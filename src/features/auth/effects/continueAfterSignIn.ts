import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { CONCEPT_NESTERRA, COOKIE_NAME_FOR_PIN_CODE } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { refreshBasketAfterSignInAction } from '@/features/basket/state/requests';
import {
  favouriteChangeRequest,
  favouriteCodesRequest,
  getFavouritesVersion,
} from '@/features/catalogue/state/favouriteCodes';
import { INSTORE_GET_CART } from '@/features/instore/state/actionTypes';
import { changeLocation, changeLocationInit } from '@/features/location/state/deliveryLocation';
import { getUserSegments } from '@/features/location/state/userSegments';
import { showMembershipInfoModal } from '@/features/loyalty/state/membershipDrawer';
import { openReviewDialog, showReviewModal } from '@/features/product/state/productDialogs';
import { isIOS } from '@/services/apiUtils';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { navigate } from '@/services/navigation/navigation';
import { getSignInReason, type SignInReason } from '@/services/session/signInOverlay';
import type { UserDetails } from '@/services/session/user';
import { readStoredValue, removeStoredValue, storeValue } from '@/services/storage';

/** Loads the shopper's favourites. If the guest tapped a product's heart before the sign-in, changes it first. */
function* changeOrLoadFavourites(reason: SignInReason): SagaGenerator<void> {
  const { action, productcode, type, isGuestMoveToFavourites = false } = reason;
  // If the guest wanted to move an item from the basket to the favourites, the basket's worker does that.
  const hasTappedHeart = action === 'fav' && !isGuestMoveToFavourites;
  if (hasTappedHeart && productcode && type) {
    // The worker for this action also loads all favourites.
    yield* put(favouriteChangeRequest({ productcode, type }));
  } else {
    yield* put(favouriteCodesRequest({ ts: yield* select(getFavouritesVersion) }));
  }
}

/** Refreshes the cart and the delivery location. Only the basket page needs this. The home page reloads by itself. */
function* refreshCartAndLocation(sourcePage: string): SagaGenerator<void> {
  yield* put(refreshBasketAfterSignInAction());
  const pincode = yield* call(readStoredValue<string>, COOKIE_NAME_FOR_PIN_CODE);
  yield* put(changeLocationInit());
  yield* put(changeLocation({ pincode, page: sourcePage }));
}

/** Shows the benefits of the membership to shoppers who aren't members. */
function* inviteToMembership(sourcePage: string): SagaGenerator<void> {
  const segments = yield* select(getUserSegments);
  const { showMembershipInfoModalOnLogin } = yield* select(getConfiguration);
  const isMember = segments.includes('MEMBERSHIP');
  const isOfferedOnPage = ['cart', 'membership'].includes(sourcePage.toLowerCase());
  if (showMembershipInfoModalOnLogin && !isMember && !isOfferedOnPage) yield* put(showMembershipInfoModal());
}

/**
 * Continues what the shopper was doing when the app asked them to sign in: adding a favourite, for example.
 * `sourcePage` is the page on which they have opened the sign-in.
 */
export function* continueAfterSignIn(sourcePage: string, user: UserDetails): SagaGenerator<void> {
  const reason = yield* select(getSignInReason);
  if (reason.href) yield* call(navigate, reason.href);
  yield* changeOrLoadFavourites(reason);
  if (sourcePage === 'Cart') yield* refreshCartAndLocation(sourcePage);
  if (sourcePage === 'instoreCart') yield* put({ type: INSTORE_GET_CART.START, payload: {} });

  const wasWritingReview = reason.from === 'PDP reviews';
  // On an iPhone, the reviews had to close before the sign-in could open, so open them again.
  if (wasWritingReview && isIOS()) {
    yield* put(BUILD_CONCEPT === CONCEPT_NESTERRA ? openReviewDialog() : showReviewModal());
  }

  // At its next start, the app chooses its icon by this value.
  if (user.isLoyal) yield* call(storeValue, 'USER_IS_MEMBER', 'true');
  else yield* call(removeStoredValue, 'USER_IS_MEMBER');
  yield* inviteToMembership(sourcePage);
}
