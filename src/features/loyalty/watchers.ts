import { watchAddMembership } from './effects/addMembership';
import { watchLandingPage } from './effects/landingPage';
import {
  watchCheckMembershipExist,
  watchGetMembershipStaticText,
  watchMembershipInfo,
  watchMembershipProfile,
  watchOfflineCoupons,
} from './effects/membership';

export const watchers = [
  watchLandingPage,
  watchMembershipInfo,
  watchMembershipProfile,
  watchCheckMembershipExist,
  watchOfflineCoupons,
  watchGetMembershipStaticText,
  watchAddMembership,
];
