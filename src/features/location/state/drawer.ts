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
export const showPersonalisationDrawer = (type: string, data: object) => modal.actions.show({ type, data });
export const { hide: hidePersonalisationDrawer } = modal.actions;

export const getModalData = (state: RootState) => state.personalisation.modal;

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
  setUserStepData: [
    PERSONALISATION_USER_SELECTED_LOCATION_AND_STEP.DATA,
    (_state, data: DrawerStep) => ({ userSelectedLocationAndStepData: data }),
  ],
  resetUserStepData: [PERSONALISATION_USER_SELECTED_LOCATION_AND_STEP.RESET, () => FIRST_STEP],
});
export const stepReducer = step.reducer;
export const { setUserStepData, resetUserStepData } = step.actions;

export const getUserStepData = (state: RootState) =>
  state.personalisation.userStepData.userSelectedLocationAndStepData;
