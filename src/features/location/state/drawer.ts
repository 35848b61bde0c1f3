/** State of the drawer in which the shopper chooses the delivery location. */
import {
  PERSONALISATION_HIDE_MODAL,
  PERSONALISATION_RESET_MODAL,
  PERSONALISATION_SHOW_MODAL,
  PERSONALISATION_USER_SELECTED_LOCATION_AND_STEP,
} from '@/config/actionTypes';
import { createDrawerSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import type { LocationType } from './chosenLocation';

const modal = createDrawerSlice<{ type: string; data?: object }>(
  PERSONALISATION_SHOW_MODAL,
  PERSONALISATION_HIDE_MODAL,
  PERSONALISATION_RESET_MODAL,
);
export const modalReducer = modal.reducer;
export const showLocationDrawer = (type: string, data: object) => modal.actions.show({ type, data });
export const { hide: hideLocationDrawer } = modal.actions;

export const getLocationDrawer = (state: RootState) => state.personalisation.modal;

interface DrawerStep {
  userSelectedLocationType: LocationType | '';
  /** 1 shows the ways to choose a location, 2 the form for a pincode. */
  userActiveStepForUi: 1 | 2;
}
interface StepState {
  userSelectedLocationAndStepData: DrawerStep;
}

const FIRST_STEP: StepState = {
  userSelectedLocationAndStepData: { userSelectedLocationType: '', userActiveStepForUi: 1 },
};

const step = createSliceWithActions(FIRST_STEP, {
  setLocationDrawerData: [
    PERSONALISATION_USER_SELECTED_LOCATION_AND_STEP.DATA,
    (_state, data: DrawerStep) => ({ userSelectedLocationAndStepData: data }),
  ],
  resetLocationDrawerData: [PERSONALISATION_USER_SELECTED_LOCATION_AND_STEP.RESET, () => FIRST_STEP],
});
export const stepReducer = step.reducer;
export const { setLocationDrawerData, resetLocationDrawerData } = step.actions;

export const getLocationDrawerData = (state: RootState) =>
  state.personalisation.userStepData.userSelectedLocationAndStepData;

/** Names under which the web shop uses this code. */
export {
  getLocationDrawer as getModalData,
  getLocationDrawerData as getUserStepData,
  hideLocationDrawer as hidePersonalisationDrawer,
  resetLocationDrawerData as resetUserStepData,
  setLocationDrawerData as setUserStepData,
  showLocationDrawer as showPersonalisationDrawer,
};
