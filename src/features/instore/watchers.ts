import { watchGetProductCode } from './effects/barcodeLookup';
import {
  onAfterSelfCheckoutBasketPageLoadSaga,
  onBeforeSelfCheckoutBasketPageLoadSaga,
  watchInstoreGetCart,
  watchSignInWithInstoreCart,
} from './effects/cart';
import {
  watchApplyCouponCode,
  watchGetPotentialPromotion,
  watchInstoreBasketRemoveItem,
  watchInstoreMoveToOnlineBasket,
  watchRemoveCouponCode,
} from './effects/cartChanges';
import { watchVerfiyDetaggingStatusPolling, watchVerifyDetaggingStatus } from './effects/detagging';
import { watchCreateInstoreOrderRequestSaga } from './effects/order';
import { watchChangeInstorePaymentModeRequest, watchUpdateKvzPoints } from './effects/paymentChoices';
import { onAfterSelfCheckoutPageLoadSaga, onBeforeSelfCheckoutPageLoadSaga } from './effects/paymentPage';
import {
  watchExtraCarryBag,
  watchInstoreAddCarryBagToBasket,
  watchVerifyInstoreCartDetailsRequest,
} from './effects/proceedToPayment';
import {
  watchFoundItem,
  watchInstoreAddToBasket,
  watchInstoreEntryCount,
  watchInstoreItemSearch,
} from './effects/scanIntoCart';
import { watchStoreDetailsById, watchUserLocationCheck } from './effects/storeCheck';

export const watchers = [
  watchGetProductCode,
  watchUserLocationCheck,
  watchStoreDetailsById,
  watchInstoreGetCart,
  watchSignInWithInstoreCart,
  onBeforeSelfCheckoutBasketPageLoadSaga,
  onAfterSelfCheckoutBasketPageLoadSaga,
  watchInstoreItemSearch,
  watchFoundItem,
  watchInstoreAddToBasket,
  watchInstoreEntryCount,
  watchInstoreBasketRemoveItem,
  watchInstoreMoveToOnlineBasket,
  watchApplyCouponCode,
  watchRemoveCouponCode,
  watchGetPotentialPromotion,
  watchExtraCarryBag,
  watchInstoreAddCarryBagToBasket,
  watchVerifyInstoreCartDetailsRequest,
  onBeforeSelfCheckoutPageLoadSaga,
  onAfterSelfCheckoutPageLoadSaga,
  watchChangeInstorePaymentModeRequest,
  watchUpdateKvzPoints,
  watchCreateInstoreOrderRequestSaga,
  watchVerifyDetaggingStatus,
  watchVerfiyDetaggingStatusPolling,
];
