import { watchGetAllUserFavouriteRequest, watchRemoveUserFavRequest } from './effects/favouritesPage';
import {
  watchGetMyCreditWalletBalancePage,
  watchGiftCardBalanceCheck,
  watchMyAccountMenu,
} from './effects/menu';
import { watchGetProfile, watchUpdateProfile } from './effects/profile';
import * as webShop from './effects/webShop';

export const watchers = [
  watchGetAllUserFavouriteRequest,
  watchRemoveUserFavRequest,
  watchMyAccountMenu,
  watchGetMyCreditWalletBalancePage,
  watchGiftCardBalanceCheck,
  watchGetProfile,
  watchUpdateProfile,
  ...Object.values(webShop),
];
