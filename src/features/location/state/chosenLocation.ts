/** The delivery location that the shopper chose last: a pincode, a saved address or the position of the device. */
import { PERSONALISATION_USER_SELECTED_DATA } from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import type { Address } from './addresses';
import {
  type GeoSegmentRequest,
  personalisationGetGeoSegment,
  personalisationGetGeoSegmentInit,
} from './geoSegment';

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
  setUserSelectedLocationType: [
    PERSONALISATION_USER_SELECTED_DATA.TYPE,
    setField('userSelectedLocationType'),
  ],
  setUserSelectedAddressData: [
    PERSONALISATION_USER_SELECTED_DATA.ADDRESS,
    setField('userSelectedAddressDetails'),
  ],
  setUserSelectedPincodeData: [
    PERSONALISATION_USER_SELECTED_DATA.PINCODE,
    setField('userSelectedPincodeDetails'),
  ],
  resetUserSelectedData: [PERSONALISATION_USER_SELECTED_DATA.RESET, () => NOTHING_CHOSEN],
});
export const chosenLocationReducer = chosenLocation.reducer;
export const {
  setUserSelectedLocationType,
  setUserSelectedAddressData,
  setUserSelectedPincodeData,
  resetUserSelectedData,
} = chosenLocation.actions;

/** Returns the actions that choose a pincode. The delivery location changes when the backend has found the pincode. */
export const createChoosePincodeActions = (request: GeoSegmentRequest & { pincode: string }) => [
  resetUserSelectedData(),
  setUserSelectedLocationType('pincode'),
  setUserSelectedPincodeData({ userSelectedPincode: request.pincode }),
  personalisationGetGeoSegmentInit(),
  personalisationGetGeoSegment(request),
];

export const getUserSelectedTypeAndData = (state: RootState) => state.personalisation.userSelectedTypeAndData;
