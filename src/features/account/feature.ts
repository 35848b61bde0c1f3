import { createLazyScreen } from '@/services/lazyScreen';
import { combineSlices } from '@/services/slices/slice';
import { favouriteSizeSelectReducer, userFavouritesReducer } from './state/favouritesPage';
import { giftCardBalanceCheckReducer } from './state/giftCardBalance';
import { myAccountMenuReducer } from './state/menu';
import {
  addNewAddressReducer,
  cancelReturnChargesModalReducer,
  cancelReturnChargesReducer,
  cancelReturnOrderReducer,
  createExchangeReducer,
  gcResendSuccessReducer,
  giftCardResendReducer,
  orderDetailsPageReducer,
  ordersPageReducer,
  variantListReducer,
} from './state/orders';
import { getProfileReducer, subscribeMailReducer, updateProfileReducer } from './state/profile';
import { processingReducer, selectedOrderReducer, storeOrdersReducer } from './state/storeOrders';
import { walletReducer } from './state/wallet';

export const slices = {
  getProfileReducer,
  updateProfileReducer,
  subscribeMailReducer,
  orderDetailsPageReducer,
  cancelReturnOrderReducer,
  cancelReturnChargesReducer,
  cancelReturnChargesModalReducer,
  giftCardResendReducer,
  myAccountMenuReducer,
  gcResendSuccessReducer,
  addNewAddressReducer,
  ordersPageReducer,
  createExchangeReducer,
  variantListReducer,
  giftCardBalanceCheckReducer,
  offlineToOnline: combineSlices({
    offlineToOnlineOrderData: storeOrdersReducer,
    offlineToOnlineUserSelectedOrder: selectedOrderReducer,
    processing: processingReducer,
  }),
  getMyCreditWalletBalalnceReducer: walletReducer,
  userFavourites: userFavouritesReducer,
  favouriteSizeSelectReducer,
};
export const screens = {
  Menu: createLazyScreen(() => import('./screens/menu/Menu')),
  Favourites: createLazyScreen(() => import('./screens/favourites/Favourites')),
};
