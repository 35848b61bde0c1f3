import { lazyScreen } from '@/services/lazyScreen';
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
import { programmeName } from './state/programmeNames';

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
/** Where there is no programme, the web shop's own page says so. */
export const screens = programmeName
  ? { Membership: lazyScreen(async () => ({ default: (await import('./screens/pages')).Membership })) }
  : {};
