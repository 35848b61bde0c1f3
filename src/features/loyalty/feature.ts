import { landingPageReducer } from './state/landingPage';
import {
  checkMembershipExistReducer,
  getRelationshipsReducer,
  membershipInfoReducer,
  membershipProfileReducer,
  membershipStaticTextReducer,
  offlineCouponsReducer,
} from './state/membership';
import { showMembershipInfoModalReducer } from './state/membershipDrawer';

export const slices = {
  getRelationshipsReducer,
  membershipStaticTextReducer,
  membershipProfileReducer,
  membershipInfoReducer,
  offlineCouponsReducer,
  showMembershipInfoModalReducer,
  checkMembershipExistReducer,
  landingPageReducer,
};
