import { watchAddToBasket } from './effects/addToBasket';
import {
  watchRemoveItemRequest,
  watchRestoreRemovedItem,
  watchUpdateItemQtyRequest,
} from './effects/changeItems';
import { watchPinCodeServiceabilityRequest } from './effects/changePincode';
import { watchCreateCartSaga } from './effects/createCart';
import { watchAddBasketItemToFavouriteList, watchAddFavouriteItemToBasket } from './effects/favouriteMoves';
import { watchLoadBasketFavourites } from './effects/favouritesRail';
import { watchHeaderCart } from './effects/headerCart';
import {
  watchFindOrCreateCart,
  watchLoadBasketPage,
  watchReloadBasketPage,
  watchResetBasketPageState,
} from './effects/pageLoad';
import { watchPreBasketPage } from './effects/preBasketPage';
import { watchRefreshBasketAfterSignIn } from './effects/refreshAfterSignIn';
import { watchVerifyCartAndOpenCheckout } from './effects/verifyCart';
import { watchApplyVoucherRequest, watchRemoveVoucherRequest } from './effects/vouchers';

export const watchers = [
  watchHeaderCart,
  watchCreateCartSaga,
  watchAddToBasket,
  watchPreBasketPage,
  watchLoadBasketPage,
  watchReloadBasketPage,
  watchFindOrCreateCart,
  watchResetBasketPageState,
  watchPinCodeServiceabilityRequest,
  watchLoadBasketFavourites,
  watchUpdateItemQtyRequest,
  watchRemoveItemRequest,
  watchRestoreRemovedItem,
  watchAddBasketItemToFavouriteList,
  watchAddFavouriteItemToBasket,
  watchApplyVoucherRequest,
  watchRemoveVoucherRequest,
  watchVerifyCartAndOpenCheckout,
  watchRefreshBasketAfterSignIn,
];
