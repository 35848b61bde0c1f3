import { select } from 'typed-redux-saga';
import {
  CART_PINCODE_DETAILS_API_ERROR_MESSAGE,
  GET_CART_DETAILS_API_METHOD_NAME,
  GET_USER_FAVOURITE_LIST_API_METHOD_NAME,
  PINCODE_DETAILS_API_METHOD_NAME,
} from '@/config/appConstants';
import { reportCustomEvent } from '@/services/reports';
import { getSignInReason } from '@/services/session/signInOverlay';
import { withLoadingState } from '@/services/withCleanup';
import { watch } from '@/services/workers';
import { WATCH_UPDATE_CART_AFTER_USER_LOGIN_IN_CART_PAGE } from '../state/actionTypes';
import {
  GET_CART_DETAILS_FAILED_POST_LOGIN,
  GET_FAVOURITES_LIST_FAILED_POST_LOGIN,
  UPDATE_USER_CART_AFTER_USER_LOGIN_FAILED,
} from '../state/messages';
import { basketHideShimmer, basketShowShimmer } from '../state/page';
import { tryToChangeBasket } from './cartChanges';
import { moveGuestItemToFavourites } from './favouriteMoves';
import { loadFavouritesRail } from './favouritesRail';
import { REFRESH_STEPS } from './refreshCart';

/** Updates the basket page after a guest has signed in there. */
function* refreshBasketAfterSignIn() {
  const interruptedTask = yield* select(getSignInReason);
  yield* withLoadingState(basketShowShimmer, basketHideShimmer, function* refreshBasketPage() {
    // If the guest signed in to move an item to the favourites, move it first, because that changes the cart.
    if (interruptedTask.isGuestMoveToFavourites) yield* moveGuestItemToFavourites(interruptedTask);
    yield* tryToChangeBasket({
      steps: [...REFRESH_STEPS, loadFavouritesRail],
      apiName: GET_CART_DETAILS_API_METHOD_NAME,
      errorMessages: {
        [PINCODE_DETAILS_API_METHOD_NAME]: CART_PINCODE_DETAILS_API_ERROR_MESSAGE,
        [GET_CART_DETAILS_API_METHOD_NAME]: GET_CART_DETAILS_FAILED_POST_LOGIN,
        [GET_USER_FAVOURITE_LIST_API_METHOD_NAME]: GET_FAVOURITES_LIST_FAILED_POST_LOGIN,
        other: UPDATE_USER_CART_AFTER_USER_LOGIN_FAILED,
      },
    });
  });
  const { requestedByPage, eventData } = interruptedTask;
  if (requestedByPage === 'cart' && eventData) void reportCustomEvent(eventData);
}

export const watchRefreshBasketAfterSignIn = watch(
  WATCH_UPDATE_CART_AFTER_USER_LOGIN_IN_CART_PAGE,
  'latest',
  refreshBasketAfterSignIn,
);

/** Names under which the web shop uses this code. */
export {
  refreshBasketAfterSignIn as updateUserCartPage,
  watchRefreshBasketAfterSignIn as watchUpdateCartAfterUserLoginInCartPage,
};
