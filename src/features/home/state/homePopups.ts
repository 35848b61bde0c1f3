/**
 * Decides which popup the home page opens by itself: a sheet with categories if the basket is empty, or a reminder of
 * the basket.
 */

import { getCodeStep } from '@/features/auth/state/mobileLogin';
import { getEmailStep } from '@/features/auth/state/registration';
import { getHeaderCartResponse } from '@/features/basket/state/headerCart';
import { getLocationDrawer } from '@/features/location/state/drawer';
import { isMembershipInfoModalOpen } from '@/features/loyalty/state/membershipDrawer';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { getSignInOverlay } from '@/services/session/signInOverlay';
import type { RootState } from '@/shell/store/reducers';
import { getDepartmentSheets, getDepartmentsDataResponse } from './departments';

/** Returns whether the shop uses the sheet with categories, and hasn't shown it since the app started. */
export const isCategorySheetPending = (state: RootState) =>
  getConfiguration(state).enabledUHPDeptDialogue === true && !getDepartmentSheets(state).isShownUhpModel;

export const isCategorySheetOpen = (state: RootState) => getDepartmentSheets(state).showUHPModel;

const hasOpenDialog = (state: RootState) =>
  getSignInOverlay(state).openSignUp ||
  getCodeStep(state).openMobileEmailVerify ||
  getEmailStep(state).openEmailVerify ||
  getLocationDrawer(state).show ||
  isMembershipInfoModalOpen(state);

export const canOpenCategorySheet = (state: RootState) =>
  isCategorySheetPending(state) &&
  getDepartmentsDataResponse(state).categories.length > 0 &&
  !getHeaderCartResponse(state).data.totalUnitCount &&
  !hasOpenDialog(state);

export const canShowBasketReminder = (state: RootState) =>
  getConfiguration(state).abandonCartPopUp?.isPopUpEnabled === true &&
  !isCategorySheetOpen(state) &&
  !hasOpenDialog(state);
