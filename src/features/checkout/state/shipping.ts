/** The shipping step: home delivery to one of the shopper's addresses, or collection from a store. */

import { createSelector } from 'reselect';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import type { Address } from '@/features/location/state/addresses';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

/**
 * Without a wider type annotation, the constant keeps its literal type, which `ShippingMethod` is
 * built from.
 */
export const HOME_DELIVERY = 'HOME_DELIVERY';
export const CLICK_AND_COLLECT = 'CLICK_AND_COLLECT';
/** How the order reaches the shopper. An empty text means that they have yet to choose. */
export type ShippingMethod = typeof HOME_DELIVERY | typeof CLICK_AND_COLLECT | '';

/**
 * The added fields are optional, so code that shows or sends an address must cope when they are
 * missing.
 */
export interface SavedAddress extends Address {
  isSelected?: boolean;
  landmark?: string;
  email?: string;
  formattedAddress?: string;
  region?: { name?: string; isocode?: string };
  country?: { isocode?: string };
}

/** Person who receives or collects the order. */
export interface CustomerData {
  customerName?: string;
  mobileNumber?: string;
  email?: string;
}

export interface CollectionStore {
  /** Code of the store. Its name is in `displayName`. */
  name?: string;
  displayName?: string;
  address?: { formattedAddress?: string; postalCode?: string; phone?: string };
  workingHours?: string;
  geoPoint?: { latitude?: number; longitude?: number };
  isDefault?: boolean;
}

/**
 * Stays in the store when the shopper switches to collection, since `changeShippingMethod` touches
 * only the method. Switching back finds the same address and person.
 */
interface HomeDelivery {
  /** Whether the title of the shipping step shows `addedOrSelectedAddressForUi`. */
  addressAddedOrSelectedForUiFlag: boolean;
  /**
   * Separate from the selected address. `setDeliveryAddress` doesn't update it, so the title needs
   * its own action, for example from `showAddressInShippingTitle`.
   */
  addedOrSelectedAddressForUi: Partial<SavedAddress>;
  showAddNewAddressFormFlag: boolean;
  /**
   * Must belong to `selectedShippingAddress`. `setDeliveryAddress` takes both from one address,
   * but `setAddressListAndSelection` merges whatever it gets, so its caller must pass the two
   * together. With nothing selected, the id is empty and the address is `null`.
   */
  selectedShippingAddressId: string;
  selectedShippingAddress: SavedAddress | null;
  /**
   * `setAddressList` replaces this list without looking at the selection. After removing the
   * selected address from it, the selection must be updated separately.
   */
  shippingAddressList: SavedAddress[];
  newShippingAddress: Partial<SavedAddress>;
  showAllAddresses: boolean;
  homeDeliveryCustomerData: CustomerData;
}

export interface ClickAndCollect {
  /**
   * Belongs with `selectedStoreAddress`. The action that selects a store merges a partial change,
   * so leaving one of them out keeps the value of the previous store.
   */
  selectedStoreAddressId: string;
  collectionSelected: boolean;
  defaultPOS: boolean;
  selectedStoreAddress: CollectionStore | null;
  /**
   * Empty until the stores are set, so `posList` can be undefined. A missing
   * `clickCollectEligible` counts as not eligible.
   */
  storeAddressList: { posList?: CollectionStore[]; clickCollectEligible?: boolean };
  clickCollectCustomerData: CustomerData;
  /**
   * Set by `setCollectionContactValid`, not derived from `clickCollectCustomerData`. Code that
   * changes the contact must also report whether it is valid.
   */
  enableContinueButtonCandC: boolean;
  showStoreListDialogForMobile: boolean;
  /** Whether the title of the shipping step shows `selectedStoreAddressForUi`. */
  selectedStoreForUiFlag: boolean;
  selectedStoreAddressForUi: CollectionStore;
  viewAllStores: boolean;
}

/**
 * The two branches hold the details of each method side by side, and `shippingMethod` tells which
 * one counts.
 */
interface ShippingDetails {
  /** Whether the shipping details have been loaded since the shopper opened the checkout. */
  shippingDetailsApiFetched: boolean;
  /**
   * Starts as home delivery, also after each kind of reset. It becomes empty only if
   * `changeShippingMethod` is given an empty text.
   */
  shippingMethod: ShippingMethod;
  /**
   * Independent of `showShippingSection`: this one disables the step, the other hides it. Both
   * return to true with `resetShippingDetailsStateAction`.
   */
  enableShippingSection: boolean;
  showShippingSection: boolean;
  /** Address for the bill if the cart contains only gift cards. */
  defaultAddressForOnlyGc: Partial<SavedAddress>;
  homeDelivery: HomeDelivery;
  clickAndCollect: ClickAndCollect;
}

/**
 * Resets spread this object, so the state shares its nested objects until the first update.
 * Changing one of them in place would also alter what later resets return. The update functions
 * below therefore copy each level that they change.
 */
export const SHIPPING_DETAILS_INITIAL_REDUX_STATE: ShippingDetails = {
  shippingDetailsApiFetched: false,
  shippingMethod: HOME_DELIVERY,
  enableShippingSection: true,
  showShippingSection: true,
  defaultAddressForOnlyGc: {},
  homeDelivery: {
    addressAddedOrSelectedForUiFlag: false,
    addedOrSelectedAddressForUi: {},
    showAddNewAddressFormFlag: false,
    selectedShippingAddressId: '',
    selectedShippingAddress: null,
    shippingAddressList: [],
    newShippingAddress: {},
    showAllAddresses: false,
    homeDeliveryCustomerData: {},
  },
  clickAndCollect: {
    selectedStoreAddressId: '',
    collectionSelected: false,
    defaultPOS: true,
    selectedStoreAddress: null,
    storeAddressList: {},
    clickCollectCustomerData: {},
    enableContinueButtonCandC: false,
    showStoreListDialogForMobile: false,
    selectedStoreForUiFlag: false,
    selectedStoreAddressForUi: {},
    viewAllStores: false,
  },
};

/**
 * Copies the state and the home branch, but keeps the reference to `clickAndCollect`, so memoised
 * selectors for stores don't run again. The merge is one level deep: a new
 * `addedOrSelectedAddressForUi` of `{ id: '7' }` replaces the old address completely, instead of
 * changing just its id.
 */
const updateHomeDelivery = (shipping: ShippingDetails, change: Partial<HomeDelivery>): ShippingDetails => ({
  ...shipping,
  homeDelivery: { ...shipping.homeDelivery, ...change },
});
/**
 * Serves as a helper for actions that set one field, and directly as the handler of two actions.
 * Its parameters must therefore stay in the order state, payload.
 */
const updateClickAndCollect = (
  shipping: ShippingDetails,
  change: Partial<ClickAndCollect>,
): ShippingDetails => ({
  ...shipping,
  clickAndCollect: { ...shipping.clickAndCollect, ...change },
});
/** Resets the shipping step, but keeps the information whether its details have been loaded. */
const resetShippingDetails = ({ shippingDetailsApiFetched }: ShippingDetails): ShippingDetails => ({
  ...SHIPPING_DETAILS_INITIAL_REDUX_STATE,
  shippingDetailsApiFetched,
});

/**
 * Four actions start again from the initial state, but differ in what survives. Take a state with
 * `shippingDetailsApiFetched` true and the method set to collection. Resetting or hiding leaves
 * the flag true, while disabling or setting the gift card address makes it false. All four return
 * the method to home delivery and drop addresses, stores and contacts. Anything that must remain
 * has to be dispatched after them. They also undo each other: hiding a disabled section enables it
 * again, and disabling a hidden one shows it again.
 */
export const {
  reducer: quickCheckoutShippingDetailsReducer,
  actions: {
    setShippingDetailsFetched,
    changeShippingMethod,
    resetShippingDetailsStateAction,
    hideShippingSectionAction,
    disableShippingSectionAction,
    setGiftCardBillingAddress,
    setAddressListAndSelection,
    setAddressList,
    setDeliveryAddress,
    setShippingTitleAddress,
    setShowAllAddresses,
    setShowAddNewAddressFormFlag,
    setHomeDeliveryCustomerDataAction,
    setClickAndCollectStores,
    setClickAndCollectCustomer,
    selectClickAndCollectStore,
    setShippingTitleStore,
    setStoreListDialogForMobile,
    setCollectionContactValid,
  },
} = createSliceWithActions(SHIPPING_DETAILS_INITIAL_REDUX_STATE, {
  setShippingDetailsFetched: [
    'QUICK_CHECKOUT_SHIPPING_DETAILS_API_FEATCHED',
    (shipping, shippingDetailsApiFetched: boolean) => ({ ...shipping, shippingDetailsApiFetched }),
  ],
  changeShippingMethod: [
    'QUICK_CHECKOUT_UPDATE_SHIPPING_METHOD_STATE',
    (shipping, shippingMethod: ShippingMethod) => ({ ...shipping, shippingMethod }),
  ],
  resetShippingDetailsStateAction: [
    'QUICK_CHECKOUT_UPDATE_RESET_SHIPPING_DETAILS_STATE',
    resetShippingDetails,
  ],
  hideShippingSectionAction: [
    'SHIPPING_DETAILS_HIDE_SHIPPING_SECTION_STATE',
    (shipping) => ({ ...resetShippingDetails(shipping), showShippingSection: false }),
  ],
  disableShippingSectionAction: [
    'SHIPPING_DETAILS_DISABLE_SHIPPING_SECTION_STATE',
    () => ({ ...SHIPPING_DETAILS_INITIAL_REDUX_STATE, enableShippingSection: false }),
  ],
  setGiftCardBillingAddress: [
    'QUICK_CHECKOUT_SET_DEFAULT_ADDRESS_FOR_ONLY_GC_IN_CART',
    (_shipping, defaultAddressForOnlyGc: Partial<SavedAddress>) => ({
      ...SHIPPING_DETAILS_INITIAL_REDUX_STATE,
      defaultAddressForOnlyGc,
    }),
  ],

  setAddressListAndSelection: ['QUICK_CHECKOUT_INITIAL_HOME_DELIVERY_ADDRESSLIST', updateHomeDelivery],
  setAddressList: [
    'QUICK_CHECKOUT_UPDATE_HOME_DELIVERY_ADDRESSLIST',
    (shipping, shippingAddressList: SavedAddress[]) => updateHomeDelivery(shipping, { shippingAddressList }),
  ],
  setDeliveryAddress: [
    'QUICK_CHECKOUT_SELECTED_SHIPPING_ADDRESSANDID',
    (shipping, address: SavedAddress) =>
      updateHomeDelivery(shipping, {
        selectedShippingAddressId: address.id,
        selectedShippingAddress: address,
      }),
  ],
  setShippingTitleAddress: ['QUICK_CHECKOUT_ADDRESS_SELECTED_OR_ADDED', updateHomeDelivery],
  setShowAllAddresses: [
    'QUICK_CHECKOUT_SHOW_HIDE_ALL_ADDRESSES_FLAG',
    (shipping, showAllAddresses: boolean) => updateHomeDelivery(shipping, { showAllAddresses }),
  ],
  setShowAddNewAddressFormFlag: [
    'QUICK_CHECKOUT_ADD_NEW_ADDRESS_FLAG',
    (shipping, showAddNewAddressFormFlag: boolean) =>
      updateHomeDelivery(shipping, { showAddNewAddressFormFlag }),
  ],
  setHomeDeliveryCustomerDataAction: [
    'SET_HOME_DELIVERY_CUSTOMER_DATA_STATE',
    (shipping, homeDeliveryCustomerData: CustomerData) =>
      updateHomeDelivery(shipping, { homeDeliveryCustomerData }),
  ],

  setClickAndCollectStores: [
    'QUICK_CHECKOUT_UPDATE_CLICK_AND_COLLECT_STORE_LIST',
    (shipping, storeAddressList: ClickAndCollect['storeAddressList']) =>
      updateClickAndCollect(shipping, { storeAddressList }),
  ],
  setClickAndCollectCustomer: [
    // The colon is part of the action type.
    'QUICK_CHECKOUT_UPDATE_CLICK_AND_COLLECT_CUSTOME_DATA:',
    (shipping, clickCollectCustomerData: CustomerData) =>
      updateClickAndCollect(shipping, { clickCollectCustomerData }),
  ],
  selectClickAndCollectStore: ['QUICK_CHECKOUT_SELECT_CLICK_AND_COLLECT_STORE', updateClickAndCollect],
  setShippingTitleStore: ['QUICK_CHECKOUT_CLICK_AND_COLLECT_SELECTED_STORE', updateClickAndCollect],
  setStoreListDialogForMobile: [
    'QUICK_CHECKOUT_SHOW_STORE_LIST_DIALOG_FOR_MOBILE',
    (shipping, showStoreListDialogForMobile: boolean) =>
      updateClickAndCollect(shipping, { showStoreListDialogForMobile }),
  ],
  setCollectionContactValid: [
    'QUICK_CHECKOUT_ENABLE_CLICK_AND_COLLECT_CONTINUE_BUTTON',
    (shipping, enableContinueButtonCandC: boolean) =>
      updateClickAndCollect(shipping, { enableContinueButtonCandC }),
  ],
});

/**
 * Base of nearly all selectors below. `getCustomerMobileNumber` reads the same path by itself, so
 * moving this state in the store means changing both.
 */
export const getShippingDetails = (state: RootState) => state.checkout.quickCheckout.shippingDetails;
export const getSelectedShippingMethod = (state: RootState) => getShippingDetails(state).shippingMethod;
export const areShippingDetailsFetched = (state: RootState) =>
  getShippingDetails(state).shippingDetailsApiFetched;
/** Checks whether the cart can be ordered. If not, the shipping methods are disabled. */
export const isShippingSectionEnabled = (state: RootState) => getShippingDetails(state).enableShippingSection;

/** Creates the action that makes the title of the shipping step show an address. */
export const showAddressInShippingTitle = (address: Partial<SavedAddress>) =>
  setShippingTitleAddress({
    addressAddedOrSelectedForUiFlag: true,
    addedOrSelectedAddressForUi: address,
  });

/**
 * Returns the stored object itself. The memoised selector below relies on this, because it
 * compares its input by reference.
 */
const getHomeDelivery = (state: RootState) => getShippingDetails(state).homeDelivery;
/**
 * The list is the stored one, so sort or filter a copy.
 */
export const getShippingAddresses = (state: RootState) => getHomeDelivery(state).shippingAddressList;
export const areAllAddressesShown = (state: RootState) => getHomeDelivery(state).showAllAddresses;
/**
 * Builds a new object, so without `createSelector` each call would look like a change to
 * components that compare by reference. It runs again when anything in the home branch changes,
 * even `showAllAddresses`, but not when a store is selected.
 */
export const getSelectedAddressDetailsState = createSelector(
  [getHomeDelivery],
  ({ selectedShippingAddressId, selectedShippingAddress }) => ({
    selectedShippingAddressId,
    selectedShippingAddress,
  }),
);

/** Returns the person who receives the order at home, or collects it from the store. */
export function getCustomerDetails(state: RootState): CustomerData {
  // Both branches are read, but the method alone decides which person is returned. Data left from
  // the other method is ignored.
  const { shippingMethod, homeDelivery, clickAndCollect } = getShippingDetails(state);
  if (shippingMethod === CLICK_AND_COLLECT) return clickAndCollect.clickCollectCustomerData;
  // While no method is chosen, the result is an empty object, even if a person is stored for home
  // delivery.
  return shippingMethod === HOME_DELIVERY ? homeDelivery.homeDeliveryCustomerData : {};
}

/**
 * Counterpart of `getHomeDelivery`, with the same need to return the stored object and not a copy.
 */
const getClickAndCollect = (state: RootState) => getShippingDetails(state).clickAndCollect;
/**
 * Returns the whole stored value, with the eligibility flag beside the list. Loop over `posList`,
 * not over the result.
 */
export const getClickAndCollectStoreList = (state: RootState) => getClickAndCollect(state).storeAddressList;
export const getClickAndCollectCustomerData = (state: RootState) =>
  getClickAndCollect(state).clickCollectCustomerData;
export const isCollectionContactValid = (state: RootState) =>
  getClickAndCollect(state).enableContinueButtonCandC;
/**
 * Memoised for the same reason as the selected address. Opening the store dialog on mobile gives a
 * new result, while typing in the home delivery form doesn't.
 */
export const getClickAndCollectSelectedStoreData = createSelector(
  [getClickAndCollect],
  ({ selectedStoreAddressId, selectedStoreAddress, showStoreListDialogForMobile }) => ({
    selectedStoreAddressId,
    selectedStoreAddress,
    showStoreListDialogForMobile,
  }),
);
/**
 * Checks whether the order can be collected from a store. Nesterra doesn't offer this, whatever the backend returns.
 */
export const canCollectFromStore = (state: RootState) =>
  !isNesterraConcept(BUILD_CONCEPT) && !!getClickAndCollectStoreList(state).clickCollectEligible;

/** Returns the ten-digit phone number of the person who receives or collects the order, without a dialling code. */
export function getCustomerMobileNumber({ checkout }: RootState) {
  // Unlike `getCustomerDetails`, this treats an empty method like home delivery. With no method
  // chosen and a person stored for home delivery, that function returns an empty object, but this
  // one still returns the number.
  const { shippingMethod, homeDelivery, clickAndCollect } = checkout.quickCheckout.shippingDetails;
  const { mobileNumber = '' } =
    shippingMethod === CLICK_AND_COLLECT
      ? clickAndCollect.clickCollectCustomerData
      : homeDelivery.homeDeliveryCustomerData;
  // Removes all that isn't a digit before cutting, so that spaces and signs don't count towards
  // the ten. '+91 12345 67890' becomes '911234567890' and then '1234567890'. A shorter number
  // comes back with the digits it has, and a missing one as an empty text, so the length isn't
  // guaranteed.
  return mobileNumber.replace(/\D/g, '').slice(-10);
}

/** Names under which the web shop uses this code. */
export {
  areAllAddressesShown as getshowAllAddressesState,
  areShippingDetailsFetched as getShippingDetailsApiStatus,
  canCollectFromStore as getEnableClickCollectEligible,
  getCustomerDetails as getCustomerDetailsSelector,
  getCustomerMobileNumber as getCustomerMobileNumberSelector,
  getShippingAddresses as getAvailableAddressState,
  isCollectionContactValid as getEnableCandCContinueButtonFlag,
  isShippingSectionEnabled as getShippingSectionStateSelector,
  setAddressList as quickCheckoutHomeDeliveryAddressLists,
  setAddressListAndSelection as quickCheckoutAddressListWithDefaultAddressAsSelected,
  setClickAndCollectCustomer as quickCheckoutClickAndCollectCustomerData,
  setClickAndCollectStores as quickCheckoutClickAndCollectStoreLists,
  setCollectionContactValid as enableContinueButtonForCandCuser,
  setDeliveryAddress as quickCheckoutSelectedShippingAddressAndId,
  setGiftCardBillingAddress as setDefaultAddressForOnlyGc,
  setShippingDetailsFetched as shippingDetailsApiStatus,
  setShippingTitleAddress as setSelectedOrAddedAddressDetailsForUiTitle,
  setShippingTitleStore as setSelectedStoreDetailsForUiTitle,
  setShowAllAddresses as setshowAllAddresses,
};
