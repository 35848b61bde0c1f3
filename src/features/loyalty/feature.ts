import { createLazyScreen } from '@/services/lazyScreen';
import {
  checkMembershipExistReducer,
  getRelationshipsReducer,
  membershipInfoReducer,
  membershipProfileReducer,
  membershipStaticTextReducer,
  offlineCouponsReducer,
} from './state/membership';
import { showMembershipInfoModalReducer } from './state/membershipDrawer';
import { programmeName } from './state/programmeNames';
import { landingPageReducer } from './state/shopperSummary';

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
/** Shops without a membership programme have no screen for it. The web shop's page opens instead. */
export const screens = programmeName
  ? { Membership: createLazyScreen(async () => ({ default: (await import('./screens/pages')).Membership })) }
  : {};
