import { watchAddToBasket } from './effects/addToBasket';
import {
  watchAddRemoveItemToBasketRequest,
  watchRemoveItemRequest,
  watchUpdateItemQtyRequest,
} from './effects/changeItems';
import { watchPinCodeServiceabilityRequest } from './effects/changePincode';
import { watchCreateCartSaga } from './effects/createCart';
import { watchAddBasketItemToFavouriteList, watchAddFavouriteItemToBasket } from './effects/favouriteMoves';
import { watchUserFavCartPageRequest } from './effects/favouritesRail';
import { watchHeaderCart } from './effects/headerCart';
import {
  onAfterBasketPageLoadSaga,
  onBeforeBasketPageLoadSaga,
  watchBasketGetCartInfoData,
  watchResetBasketPageState,
} from './effects/pageLoad';
import { watchPreBasketPage } from './effects/preBasketPage';
import { watchUpdateCartAfterUserLoginInCartPage } from './effects/refreshAfterSignIn';
import { watchVerifyCartDetailsRequest } from './effects/verifyCart';
import { watchApplyVoucherRequest, watchRemoveVoucherRequest } from './effects/vouchers';

export const watchers = [
  watchHeaderCart,
  watchCreateCartSaga,
  watchAddToBasket,
  watchPreBasketPage,
  onBeforeBasketPageLoadSaga,
  onAfterBasketPageLoadSaga,
  watchBasketGetCartInfoData,
  watchResetBasketPageState,
  watchPinCodeServiceabilityRequest,
  watchUserFavCartPageRequest,
  watchUpdateItemQtyRequest,
  watchRemoveItemRequest,
  watchAddRemoveItemToBasketRequest,
  watchAddBasketItemToFavouriteList,
  watchAddFavouriteItemToBasket,
  watchApplyVoucherRequest,
  watchRemoveVoucherRequest,
  watchVerifyCartDetailsRequest,
  watchUpdateCartAfterUserLoginInCartPage,
];
