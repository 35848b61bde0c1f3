/** State of the shipping step's requests: the selected address, a new address, the pincode check, the delivery mode. */
import { ADD_NEW_ADDRESS } from '@/config/actionTypes';
import type { WebShopRequest } from '@/features/account/state/orders';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import {
  CHANGE_DELIVERY_MODE,
  CHECKOUT_ADD_NEW_ADDRESS,
  PINCODE_SERVICEABILITY,
  QUICK_CHECKOUT_SELECT_ADDRESS_START,
} from './actionTypes';
import type { SavedAddress } from './shipping';

interface AddressChoice {
  /** Id of the address, or -1 for none. */
  selectedAddress: string | -1;
  /** Id of the address, or -1 for none. */
  defaultAddress: string | -1;
  defaultAddressForAddNewAddress: boolean;
  addressTypeForAddNewAddress: '' | 'Home' | 'Office';
}
const NO_ADDRESS_CHOICE: AddressChoice = {
  selectedAddress: -1,
  defaultAddress: -1,
  defaultAddressForAddNewAddress: false,
  addressTypeForAddNewAddress: '',
};

export const {
  reducer: addressChoiceReducer,
  actions: {
    setSelectedAddressId,
    setDefaultAddress,
    setDefaultAddressForAddNewAddress,
    setAddressTypeForAddNewAddress,
    resetAddressChoice,
  },
} = createSliceWithActions(NO_ADDRESS_CHOICE, {
  setSelectedAddressId: [
    'QUICK_CHECKOUT_SELECTED_ADDRESS_STATE',
    (choice, id: string) => ({ ...choice, selectedAddress: id || -1 }),
  ],
  setDefaultAddress: [
    'QUICK_CHECKOUT_DEFAULT_ADDRESS_STATE',
    (choice, id: string) => ({ ...choice, defaultAddress: id || -1 }),
  ],
  setDefaultAddressForAddNewAddress: [
    'QUICK_CHECKOUT_DEFAULT_ADDRESS_FOR_ADD_NEW_ADDRESS_STATE',
    (choice, defaultAddressForAddNewAddress: boolean) => ({ ...choice, defaultAddressForAddNewAddress }),
  ],
  setAddressTypeForAddNewAddress: [
    'QUICK_CHECKOUT_ADDRESS_TYPE_FOR_ADD_NEW_ADDRESS_STATE',
    (choice, addressTypeForAddNewAddress: AddressChoice['addressTypeForAddNewAddress']) => ({
      ...choice,
      addressTypeForAddNewAddress,
    }),
  ],
  resetAddressChoice: [
    'QUICK_CHECKOUT_UPDATE_RESET_ADD_SELECT_SET_DEFAULT_ADDRESS_STATE',
    () => NO_ADDRESS_CHOICE,
  ],
});

export interface PincodeServiceabilityResponse {
  pincode?: string;
  deliveryEstimate?: string | number;
  city?: string;
  geosegment?: string;
  state?: { name?: string; countryIso?: string; isocode?: string; isocodeShort?: string };
  errors?: { message?: string }[];
}
export interface PincodeQuery {
  pincode: string;
  /** The saved address that the shopper has selected. Without it, they are typing the pincode of a new address. */
  address?: SavedAddress;
}
export interface PincodeError {
  pincode: string;
  apiErrorMessage: string;
}

export const pincodeServiceabilityReducer = createRequestSlice<
  PincodeServiceabilityResponse,
  object,
  PincodeError
>(PINCODE_SERVICEABILITY);
export const {
  init: pincodeServiceabilityInit,
  start: checkPincodeServiceability,
  success: pincodeServiceabilitySuccess,
  failure: pincodeServiceabilityFailure,
} = createRequestActions<PincodeQuery, PincodeServiceabilityResponse, PincodeError>(PINCODE_SERVICEABILITY);
export const clearPincodeServiceability = () => ({ type: PINCODE_SERVICEABILITY.CLEAR });

/** A new address, with its fields in the order that the backend expects. */
export interface NewAddressPayload {
  firstName: string;
  lastName?: string;
  /** Phone number with its dialling code: "+91" and ten digits. */
  cellphone: string;
  postalCode: string;
  town: string;
  /** Name of the state. Its codes are in `isocode` and `isocodeShort`. */
  region: string;
  line1: string;
  line2: string;
  landmark: string;
  addressType: AddressChoice['addressTypeForAddNewAddress'];
  defaultAddress: boolean;
  countryIso: string;
  isocode: string;
  isocodeShort: string;
}

export const NO_RESPONSE_MESSAGE = 'No answer to the new address';

export const quickCheckoutAddNewAddressReducer = createRequestSlice<
  Partial<SavedAddress>,
  { mayBeSaved: boolean },
  string
>(CHECKOUT_ADD_NEW_ADDRESS, {
  extraFields: { mayBeSaved: false },
  stateReducers: {
    // This action is only dispatched if the address may have been saved in spite of the error. For example, the response
    // may have been lost after the backend saved the address.
    [CHECKOUT_ADD_NEW_ADDRESS.REJECTED]: (state) => ({ ...state, mayBeSaved: true }),
    [CHECKOUT_ADD_NEW_ADDRESS.FULFILLED]: (state) => ({ ...state, mayBeSaved: false }),
  },
});
export const {
  init: addCheckoutAddressInit,
  start: addCheckoutAddress,
  success: addCheckoutAddressSuccess,
  failure: addCheckoutAddressFailure,
} = createRequestActions<{ finalNewAddress: NewAddressPayload }, SavedAddress, string>(
  CHECKOUT_ADD_NEW_ADDRESS,
);
export const clearNewCheckoutAddress = () => ({ type: CHECKOUT_ADD_NEW_ADDRESS.CLEAR });

export interface WebAddressQuery extends WebShopRequest {
  addressData: NewAddressPayload;
}
/**
 * Actions that save an address through the web shop's account page. No screen of the app uses them, but the app and the
 * web shop share their action creators.
 */
export const {
  init: addNewAddressInit,
  start: addNewAddress,
  success: addNewAddressSuccess,
  failure: addNewAddressFailure,
} = createRequestActions<WebAddressQuery, SavedAddress, string>(ADD_NEW_ADDRESS);

export const changeDeliveryModeReducer = createRequestSlice<object>(CHANGE_DELIVERY_MODE);
export const {
  init: changeDeliveryModeInit,
  start: changeDeliveryMode,
  success: changeDeliveryModeFulfilled,
  failure: changeDeliveryModeRejected,
} = createRequestActions<{ isClickCollect: boolean }, object>(CHANGE_DELIVERY_MODE);
export const clearDeliveryModeRequest = () => ({ type: CHANGE_DELIVERY_MODE.CLEAR });

const getQuickCheckoutState = (state: RootState) => state.checkout.quickCheckout;
/** Returns the id of the selected address, or -1 if there is none. */
export const getSelectedAddressId = (state: RootState) =>
  getQuickCheckoutState(state).quickCheckoutAddSelectSetDefaultAddress.selectedAddress;
export const getPincodeServiceabilityState = (state: RootState) =>
  getQuickCheckoutState(state).pincodeServiceability;
export const pincodeRequest = {
  init: pincodeServiceabilityInit,
  start: checkPincodeServiceability,
  read: getPincodeServiceabilityState,
};
export const getEstimatedDeliveryDays = (state: RootState) =>
  getPincodeServiceabilityState(state).data.deliveryEstimate ?? '';
export const selectDeliveryAddress = (payload: { address: SavedAddress }) => ({
  type: QUICK_CHECKOUT_SELECT_ADDRESS_START,
  payload,
});
export const newAddressRequest = {
  init: addCheckoutAddressInit,
  start: addCheckoutAddress,
  read: (state: RootState) => getQuickCheckoutState(state).quickCheckoutAddNewAddressReducer,
};
/** Checks whether an earlier attempt may have saved the new address, although no response has confirmed it. */
export const isNewAddressPossiblySaved = (state: RootState) =>
  getQuickCheckoutState(state).quickCheckoutAddNewAddressReducer.mayBeSaved;

/** Names under which the web shop uses this code. */
export {
  addCheckoutAddress as quickCheckoutAddNewAddress,
  addCheckoutAddressFailure as quickCheckoutAddNewAddressFailure,
  addCheckoutAddressInit as quickCheckoutAddNewAddressInit,
  addCheckoutAddressSuccess as quickCheckoutAddNewAddressSuccess,
  addressChoiceReducer as quickCheckoutAddSelectSetDefaultAddressReducer,
  checkPincodeServiceability as quickCheckoutPincodeServiceability,
  clearDeliveryModeRequest as clearChangeDeliveryMode,
  clearNewCheckoutAddress as quickCheckoutAddNewAddressClear,
  clearPincodeServiceability as quickCheckoutPincodeServiceabilityClear,
  getEstimatedDeliveryDays as getQcEstimatedDeliveryDays,
  getPincodeServiceabilityState as getPincodeServiceabilityData,
  getSelectedAddressId as getSelectedAddress,
  pincodeServiceabilityFailure as quickCheckoutPincodeServiceabilityFailure,
  pincodeServiceabilityInit as quickCheckoutPincodeServiceabilityInit,
  pincodeServiceabilitySuccess as quickCheckoutPincodeServiceabilitySuccess,
  resetAddressChoice as resetAddSelectSetDefaultAddressState,
  selectDeliveryAddress as selectNewAddress,
  setSelectedAddressId as setSelectedAddress,
};
