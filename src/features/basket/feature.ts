import { lazyScreen } from '@/services/lazyScreen';
import { combine } from '@/services/slices/slice';
import { addBasketReducer, codesUnderWayReducer } from './state/addToBasket';
import { basketDetailsReducer, basketLostReducer } from './state/cart';
import { basketFaviouratesReducer, favouriteItemsSelectionStateReducer } from './state/favourites';
import {
  basketPinCodeDetailsReducer,
  basketRefundFormReducer,
  basketUserPinCodeFormReducer,
  userPromoVoucherForm,
} from './state/forms';
import { cartReducer, createCartReducer, headerCartReducer, knownUnitsReducer } from './state/headerCart';
import {
  basketModalReducer,
  basketNotificationReducer,
  basketProcessingReducer,
  basketShimmerReducer,
  basketUndoItemReducer,
  cartAbandonSessionReducer,
  membershipToastReducer,
  preBasketReducer,
} from './state/page';

export const slices = {
  headerCartReducer,
  createCartReducer,
  cartReducer,
  addBasketReducer,
  preBasketReducer,
  cartAbandonSessionReducer,
  basket: combine({
    showShimmer: basketShimmerReducer,
    processing: basketProcessingReducer,
    notifications: basketNotificationReducer,
    pinCodeDetails: basketPinCodeDetailsReducer,
    faviourates: basketFaviouratesReducer,
    cartData: basketDetailsReducer,
    isLost: basketLostReducer,
    knownUnits: knownUnitsReducer,
    codesUnderWay: codesUnderWayReducer,
    removedItem: basketUndoItemReducer,
    modal: basketModalReducer,
    refundForm: basketRefundFormReducer,
    userPinCodeForm: basketUserPinCodeFormReducer,
    favouriteItemsSelectionState: favouriteItemsSelectionStateReducer,
    userPromoVoucherForm,
    showMembershipToast: membershipToastReducer,
  }),
};
export const screens = {
  Cart: lazyScreen(async () => ({ default: (await import('@/features/checkout/screens/purchase')).Cart })),
};
