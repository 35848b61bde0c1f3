import { watchAddToBasket } from './effects/addToBasket';
import { watchUpdateCartAfterUserLoginInCartPage } from './effects/afterSignIn';
import {
  watchAddRemoveItemToBasketRequest,
  watchRemoveItemRequest,
  watchUpdateItemQtyRequest,
} from './effects/changeItems';
import { watchAddBasketItemToFavouriteList, watchAddFavouriteItemToBasket } from './effects/favouriteMoves';
import { watchUserFavCartPageRequest } from './effects/favouritesRail';
import { watchHeaderCart } from './effects/headerCart';
import { onBeforeBasketPageLoadSaga, watchResetBasketPageState } from './effects/pageLoad';
import { watchPinCodeServiceabilityRequest } from './effects/serviceability';
import { watchVerifyCartDetailsRequest } from './effects/verifyCart';
import { watchApplyVoucherRequest, watchRemoveVoucherRequest } from './effects/vouchers';

export const watchers = [
  watchHeaderCart,
  watchAddToBasket,
  onBeforeBasketPageLoadSaga,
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
