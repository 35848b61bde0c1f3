import { watchGetProductCode } from './effects/barcodeLookup';
import {
  watchInstoreBasketLoad,
  watchInstoreBasketReload,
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
import { watchDetaggingStatusPolling, watchVerifyDetaggingStatus } from './effects/detagging';
import { watchInstorePayment } from './effects/order';
import { watchInstorePaymentMethod, watchInstoreRewardPoints } from './effects/paymentChoices';
import { watchInstorePaymentOpen, watchInstorePaymentReload } from './effects/paymentPage';
import {
  watchExtraCarryBag,
  watchInstoreAddCarryBagToBasket,
  watchProceedToInstorePayment,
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
  watchInstoreBasketLoad,
  watchInstoreBasketReload,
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
  watchProceedToInstorePayment,
  watchInstorePaymentOpen,
  watchInstorePaymentReload,
  watchInstorePaymentMethod,
  watchInstoreRewardPoints,
  watchInstorePayment,
  watchVerifyDetaggingStatus,
  watchDetaggingStatusPolling,
];
