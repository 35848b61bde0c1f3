import { watchAddMembership } from './effects/addMembership';
import {
  watchGetMembershipStaticText,
  watchGetRelationships,
  watchMembershipCheck,
  watchMembershipInfo,
  watchMembershipProfile,
  watchOfflineCoupons,
} from './effects/membership';
import { watchLoadShopperSummary } from './effects/shopperSummary';

export const watchers = [
  watchLoadShopperSummary,
  watchMembershipInfo,
  watchMembershipProfile,
  watchMembershipCheck,
  watchOfflineCoupons,
  watchGetMembershipStaticText,
  watchGetRelationships,
  watchAddMembership,
];
