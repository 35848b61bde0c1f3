import { watchAddToBasket } from './effects/addToBasket';
import { watchUpdateCartAfterUserLoginInCartPage } from './effects/afterSignIn';
import {
  watchAddRemoveItemToBasketRequest,
  watchRemoveItemRequest,
  watchUpdateItemQtyRequest,
} from './effects/changeItems';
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
import { watchPinCodeServiceabilityRequest } from './effects/serviceability';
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
