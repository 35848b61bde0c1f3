/** The place that the shopper chose last: a pincode, one of their addresses, or where the device is. */
import { createSelector } from '@reduxjs/toolkit';
import { actionSlice } from '@/app/plainState';
import type { RootState } from '@/app/store/reducers';
import { PERSONALISATION_USER_SELECTED_DATA } from '@/config/actionTypes';
import type { Address } from './addresses';

export type LocationType = 'pincode' | 'address' | 'latlong';

interface ChosenAddress {
  userSelectedAddress: Partial<Address>;
  userSelectedAddressId: string;
  userSelectedAddressPincode: string;
}

interface ChosenPincode {
  userSelectedPincode: string;
}

export interface LocationError {
  code?: number;
  message?: string;
}

interface DevicePosition {
  isSuccess?: boolean;
  /** Empty while there is no position. */
  userSelectedLatitude?: number | '';
  userSelectedLongitude?: number | '';
  error: LocationError | null;
}

interface ChosenLocation {
  userSelectedLocationType: LocationType | '';
  userSelectedAddressDetails: ChosenAddress;
  userSelectedPincodeDetails: ChosenPincode;
  userSelectedLatLongDetails: DevicePosition;
}

const NOTHING_CHOSEN: ChosenLocation = {
  userSelectedLocationType: '',
  userSelectedAddressDetails: {
    userSelectedAddress: {},
    userSelectedAddressId: '',
    userSelectedAddressPincode: '',
  },
  userSelectedPincodeDetails: { userSelectedPincode: '' },
  userSelectedLatLongDetails: { userSelectedLatitude: '', userSelectedLongitude: '', error: {} },
};

const set =
  <Field extends keyof ChosenLocation>(field: Field) =>
  (state: ChosenLocation, value: ChosenLocation[Field]): ChosenLocation => ({ ...state, [field]: value });

const chosenLocation = actionSlice(NOTHING_CHOSEN, {
  setUserSelectedLocationType: [PERSONALISATION_USER_SELECTED_DATA.TYPE, set('userSelectedLocationType')],
  setUserSelectedAddressData: [PERSONALISATION_USER_SELECTED_DATA.ADDRESS, set('userSelectedAddressDetails')],
  setUserSelectedPincodeData: [PERSONALISATION_USER_SELECTED_DATA.PINCODE, set('userSelectedPincodeDetails')],
  setUserSelectedLatLongData: [PERSONALISATION_USER_SELECTED_DATA.LATLONG, set('userSelectedLatLongDetails')],
  setLatLongErrorData: [
    PERSONALISATION_USER_SELECTED_DATA.LATLONGERROR,
    (state, error: LocationError) => ({ ...state, userSelectedLatLongDetails: { error } }),
  ],
  resetUserLatLongData: [
    PERSONALISATION_USER_SELECTED_DATA.RESETLATLONGDATA,
    (state) => ({ ...state, userSelectedLatLongDetails: NOTHING_CHOSEN.userSelectedLatLongDetails }),
  ],
  resetUserSelectedData: [PERSONALISATION_USER_SELECTED_DATA.RESET, () => NOTHING_CHOSEN],
});
export const chosenLocationReducer = chosenLocation.reducer;
export const {
  setUserSelectedLocationType,
  setUserSelectedAddressData,
  setUserSelectedPincodeData,
  setUserSelectedLatLongData,
  setLatLongErrorData,
  resetUserLatLongData,
  resetUserSelectedData,
} = chosenLocation.actions;

export const getUserSelectedTypeAndData = (state: RootState) => state.personalisation.userSelectedTypeAndData;
export const getUserSelectedAddresData = createSelector(
  getUserSelectedTypeAndData,
  ({ userSelectedLocationType, userSelectedAddressDetails }) => ({
    userSelectedLocationType,
    userSelectedAddressDetails,
  }),
);
