import { watchAddMembership } from './effects/addMembership';
import { watchLandingPage } from './effects/landingPage';
import {
  watchGetMembershipStaticText,
  watchMembershipInfo,
  watchMembershipProfile,
} from './effects/membership';

export const watchers = [
  watchLandingPage,
  watchMembershipInfo,
  watchMembershipProfile,
  watchGetMembershipStaticText,
  watchAddMembership,
];
