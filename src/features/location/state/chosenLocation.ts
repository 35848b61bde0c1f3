/** The delivery location that the shopper chose last: a pincode, a saved address or the position of the device. */
import { PERSONALISATION_USER_SELECTED_DATA } from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import type { Address } from './addresses';
import { type ChangeLocationRequest, changeLocation, changeLocationInit } from './deliveryLocation';

export type LocationType = 'pincode' | 'address' | 'latlong';

interface ChosenAddress {
  userSelectedAddress: Partial<Address>;
  userSelectedAddressId: string;
  userSelectedAddressPincode: string;
}

interface ChosenPincode {
  userSelectedPincode: string;
}

interface ChosenLocation {
  userSelectedLocationType: LocationType | '';
  userSelectedAddressDetails: ChosenAddress;
  userSelectedPincodeDetails: ChosenPincode;
}

const NOTHING_CHOSEN: ChosenLocation = {
  userSelectedLocationType: '',
  userSelectedAddressDetails: {
    userSelectedAddress: {},
    userSelectedAddressId: '',
    userSelectedAddressPincode: '',
  },
  userSelectedPincodeDetails: { userSelectedPincode: '' },
};

const setField =
  <Field extends keyof ChosenLocation>(field: Field) =>
  (state: ChosenLocation, value: ChosenLocation[Field]): ChosenLocation => ({ ...state, [field]: value });

const chosenLocation = createSliceWithActions(NOTHING_CHOSEN, {
  setChosenLocationType: [PERSONALISATION_USER_SELECTED_DATA.TYPE, setField('userSelectedLocationType')],
  setChosenAddress: [PERSONALISATION_USER_SELECTED_DATA.ADDRESS, setField('userSelectedAddressDetails')],
  setChosenPincode: [PERSONALISATION_USER_SELECTED_DATA.PINCODE, setField('userSelectedPincodeDetails')],
  resetChosenLocation: [PERSONALISATION_USER_SELECTED_DATA.RESET, () => NOTHING_CHOSEN],
});
export const chosenLocationReducer = chosenLocation.reducer;
export const { setChosenLocationType, setChosenAddress, setChosenPincode, resetChosenLocation } =
  chosenLocation.actions;

/** Returns the actions that choose a pincode. The delivery location changes when the backend has found the pincode. */
export const createChoosePincodeActions = (request: ChangeLocationRequest & { pincode: string }) => [
  resetChosenLocation(),
  setChosenLocationType('pincode'),
  setChosenPincode({ userSelectedPincode: request.pincode }),
  changeLocationInit(),
  changeLocation(request),
];

export const getChosenLocation = (state: RootState) => state.personalisation.userSelectedTypeAndData;

/** Names under which the web shop uses this code. */
export {
  getChosenLocation as getUserSelectedTypeAndData,
  resetChosenLocation as resetUserSelectedData,
  setChosenAddress as setUserSelectedAddressData,
  setChosenLocationType as setUserSelectedLocationType,
  setChosenPincode as setUserSelectedPincodeData,
};
