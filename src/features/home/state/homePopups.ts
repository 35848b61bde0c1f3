/**
 * Decides which popup the home page opens by itself: a sheet with categories if the basket is empty, or a reminder of
 * the basket.
 */

import { getMobileEmailVerifyReducerData } from '@/features/auth/state/mobileLogin';
import { getEmailVerifyReducerData } from '@/features/auth/state/registration';
import { getHeaderCartResponse } from '@/features/basket/state/headerCart';
import { getModalData } from '@/features/location/state/drawer';
import { getShouldShowMembershipInfoModal } from '@/features/loyalty/state/membershipDrawer';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { getSignInSignUpReducer } from '@/services/session/signInOverlay';
import type { RootState } from '@/shell/store/reducers';
import { getDepartmentsDataResponse, getShowUHPDeptModel } from './departments';

/** Returns whether the shop uses the sheet with categories, and hasn't shown it since the app started. */
export const isCategorySheetPending = (state: RootState) =>
  getReactConfigStateSelector(state).enabledUHPDeptDialogue === true &&
  !getShowUHPDeptModel(state).isShownUhpModel;

export const isCategorySheetOpen = (state: RootState) => getShowUHPDeptModel(state).showUHPModel;

const hasOpenDialog = (state: RootState) =>
  getSignInSignUpReducer(state).openSignUp ||
  getMobileEmailVerifyReducerData(state).openMobileEmailVerify ||
  getEmailVerifyReducerData(state).openEmailVerify ||
  getModalData(state).show ||
  getShouldShowMembershipInfoModal(state);

export const canOpenCategorySheet = (state: RootState) =>
  isCategorySheetPending(state) &&
  getDepartmentsDataResponse(state).categories.length > 0 &&
  !getHeaderCartResponse(state).data.totalUnitCount &&
  !hasOpenDialog(state);

export const canShowBasketReminder = (state: RootState) =>
  getReactConfigStateSelector(state).abandonCartPopUp?.isPopUpEnabled === true &&
  !isCategorySheetOpen(state) &&
  !hasOpenDialog(state);
