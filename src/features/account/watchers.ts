import { watchGetAllUserFavouriteRequest, watchRemoveUserFavRequest } from './effects/favouritesPage';
import {
  watchGetMyCreditWalletBalancePage,
  watchGiftCardBalanceCheck,
  watchMyAccountMenu,
} from './effects/menu';
import { watchGetProfile } from './effects/profile';

export const watchers = [
  watchGetAllUserFavouriteRequest,
  watchRemoveUserFavRequest,
  watchMyAccountMenu,
  watchGetMyCreditWalletBalancePage,
  watchGiftCardBalanceCheck,
  watchGetProfile,
];
