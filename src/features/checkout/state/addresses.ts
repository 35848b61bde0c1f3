/** Choosing an address, adding one, and asking whether the shop delivers there. */
import { actionSlice } from '@/services/slices/plainSlice';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { CHANGE_DELIVERY_MODE, CHECKOUT_ADD_NEW_ADDRESS, PINCODE_SERVICEABILITY } from './actionTypes';
import type { SavedAddress } from './shipping';

interface AddressChoice {
  /** Ids; -1: none. */
  selectedAddress: string | -1;
  defaultAddress: string | -1;
  defaultAddressForAddNewAddress: boolean;
  addressTypeForAddNewAddress: '' | 'Home' | 'Office';
}
const NO_CHOICE: AddressChoice = {
  selectedAddress: -1,
  defaultAddress: -1,
  defaultAddressForAddNewAddress: false,
  addressTypeForAddNewAddress: '',
};

export const {
  reducer: quickCheckoutAddSelectSetDefaultAddressReducer,
  actions: {
    setSelectedAddress,
    setDefaultAddress,
    setDefaultAddressForAddNewAddress,
    setAddressTypeForAddNewAddress,
    resetAddSelectSetDefaultAddressState,
  },
} = actionSlice(NO_CHOICE, {
  setSelectedAddress: [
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
  resetAddSelectSetDefaultAddressState: [
    'QUICK_CHECKOUT_UPDATE_RESET_ADD_SELECT_SET_DEFAULT_ADDRESS_STATE',
    () => NO_CHOICE,
  ],
});

export interface PincodeServiceability {
  pincode?: string;
  deliveryEstimate?: string | number;
  city?: string;
  state?: { name?: string; countryIso?: string; isocode?: string; isocodeShort?: string };
}
export interface PincodeRefusal {
  pincode: string;
  apiErrorMessage: string;
}

export const pincodeServiceabilityReducer = requestSlice<PincodeServiceability, object, PincodeRefusal>(
  PINCODE_SERVICEABILITY,
);
export const {
  init: quickCheckoutPincodeServiceabilityInit,
  success: quickCheckoutPincodeServiceabilitySuccess,
  failure: quickCheckoutPincodeServiceabilityFailure,
} = requestActions<never, PincodeServiceability, PincodeRefusal>(PINCODE_SERVICEABILITY);
export const quickCheckoutPincodeServiceabilityClear = () => ({ type: PINCODE_SERVICEABILITY.CLEAR });

export const quickCheckoutAddNewAddressReducer = requestSlice<Partial<SavedAddress>, object, string>(
  CHECKOUT_ADD_NEW_ADDRESS,
);
export const {
  init: quickCheckoutAddNewAddressInit,
  success: quickCheckoutAddNewAddressSuccess,
  failure: quickCheckoutAddNewAddressFailure,
} = requestActions<never, SavedAddress, string>(CHECKOUT_ADD_NEW_ADDRESS);
export const quickCheckoutAddNewAddressClear = () => ({ type: CHECKOUT_ADD_NEW_ADDRESS.CLEAR });

export const changeDeliveryModeReducer = requestSlice<object>(CHANGE_DELIVERY_MODE);
export const {
  init: changeDeliveryModeInit,
  success: changeDeliveryModeFulfilled,
  failure: changeDeliveryModeRejected,
} = requestActions<never, object>(CHANGE_DELIVERY_MODE);
export const clearChangeDeliveryMode = () => ({ type: CHANGE_DELIVERY_MODE.CLEAR });

const quickCheckout = (state: RootState) => state.checkout.quickCheckout;
/** The id of the address that is marked; -1: none. */
export const getSelectedAddress = (state: RootState) =>
  quickCheckout(state).quickCheckoutAddSelectSetDefaultAddress.selectedAddress;
export const getPincodeServiceabilityData = (state: RootState) => quickCheckout(state).pincodeServiceability;
export const getQcEstimatedDeliveryDays = (state: RootState) =>
  getPincodeServiceabilityData(state).data.deliveryEstimate ?? '';
