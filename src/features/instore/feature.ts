/**
 * Self-checkout: in some stores, shoppers scan products and pay for them in the app instead of at a till.
 *
 * No page of the app leads to self-checkout yet. It starts on the route `Cart` with the query `iS`, which
 * `screens/basket/basket.test.tsx` shows.
 */
import { createLazyScreen } from '@/services/lazyScreen';
import { combineSlices } from '@/services/slices/slice';
import { getProductCodeReducer } from './state/barcodeLookup';
import {
  entryCountDetailsReducer,
  extraCarryBagReducer,
  getPotentialPromotionReducer,
  instoreAddCarryBagToBasketReducer,
  instoreAddToBasketReducer,
  instoreApplyCouponCodeReducer,
  instoreBasketModalReducer,
  instoreBasketNotificationReducer,
  instoreBasketProcessingReducer,
  instoreBasketShimmerReducer,
  instoreCartDetailsReducer,
  instoreItemSearchReducer,
  instoreRemoveCouponCodeReducer,
  newlyScannedCodesReducer,
  updateKvzPointsReducer,
} from './state/basket';
import {
  instoreCartDataFromBillingDetailsReducer,
  selfCheckoutPaymentReducer,
  selfCheckoutUserStateReducer,
  verifyDetaggingApprovalStatusReducer,
} from './state/payment';
import {
  instoreLocationCheckProcessingReducer,
  isStoreEligibleForSelfCheckoutReducer,
  isUserNearbyStoreReducer,
  locationModalReducer,
  storeDetailsReducer,
} from './state/store';

export const slices = {
  extraCarryBagReducer,
  getProductCodeReducer,
  instoreItemSearchReducer,
  selfCheckoutReducer: combineSlices({
    locationModal: locationModalReducer,
    storeDetails: storeDetailsReducer,
    isStoreEligibleForSelfCheckout: isStoreEligibleForSelfCheckoutReducer,
    isUserNearbyStore: isUserNearbyStoreReducer,
    instoreCartDetails: instoreCartDetailsReducer,
    newlyScannedCodes: newlyScannedCodesReducer,
    selfCheckoutUserState: selfCheckoutUserStateReducer,
    entryCountDetails: entryCountDetailsReducer,
    instoreBasketModal: instoreBasketModalReducer,
    showInstoreBasketShimmer: instoreBasketShimmerReducer,
    showInstoreBasketProcessing: instoreBasketProcessingReducer,
    showInstoreLocationCheckProcessing: instoreLocationCheckProcessingReducer,
    instoreBasketNotification: instoreBasketNotificationReducer,
    selfCheckoutPayment: selfCheckoutPaymentReducer,
    instoreCartDataFromBillingDetails: instoreCartDataFromBillingDetailsReducer,
  }),
  instoreAddToBasketReducer,
  instoreAddCarryBagToBasketReducer,
  verifyDetaggingApprovalStatusReducer,
  instoreApplyCouponCodeReducer,
  instoreRemoveCouponCodeReducer,
  getPotentialPromotionReducer,
  updateKvzPointsReducer,
};
export const screens = { Scan: createLazyScreen(() => import('./screens/scan/Scan')) };
