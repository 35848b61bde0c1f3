import { watchAddMembership } from './effects/addMembership';
import { watchLandingPage } from './effects/landingPage';
import {
  watchCheckMembershipExist,
  watchGetMembershipStaticText,
  watchGetRelationships,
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
  watchGetRelationships,
  watchAddMembership,
];
