/** The home page offers its categories once, unasked, to a shopper who has nothing in the basket yet. */

import { getMobileEmailVerifyReducerData } from '@/features/auth/state/mobileLogin';
import { getEmailVerifyReducerData } from '@/features/auth/state/registration';
import { getHeaderCartResponse } from '@/features/basket/state/headerCart';
import { getModalData } from '@/features/location/state/drawer';
import { getShouldShowMembershipInfoModal } from '@/features/loyalty/state/membershipDrawer';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { getSignInSignUpReducer } from '@/services/session/signInOverlay';
import type { RootState } from '@/shell/store/reducers';
import { getDepartmentsDataResponse, getShowUHPDeptModel } from './departments';

export const isStillToCome = (state: RootState) =>
  getReactConfigStateSelector(state).enabledUHPDeptDialogue === true &&
  !getShowUHPDeptModel(state).isShownUhpModel;

/** Nothing else may be open. */
export const mayOfferCategories = (state: RootState) =>
  isStillToCome(state) &&
  getDepartmentsDataResponse(state).categories.length > 0 &&
  !getHeaderCartResponse(state).data.totalUnitCount &&
  !getSignInSignUpReducer(state).openSignUp &&
  !getMobileEmailVerifyReducerData(state).openMobileEmailVerify &&
  !getEmailVerifyReducerData(state).openEmailVerify &&
  !getModalData(state).show &&
  !getShouldShowMembershipInfoModal(state);
