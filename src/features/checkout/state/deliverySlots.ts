/** State of the furniture delivery: the days on offer, and the day and hours that the shopper has chosen. */
import { createSelector } from 'reselect';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept, isPemmiConcept } from '@/config/shops';
import { toRecordList } from '@/services/records';
import { createSliceWithActions, updateFields } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import { RETRY_DELIVERY_SLOTS, WATCH_GET_DELIVERY_SLOT_REQUEST } from './actionTypes';
import { formatLongDate, formatNumericDate } from './slotDates';
import { NO_DELIVERY_MESSAGE, NO_FREE_DAYS_MESSAGE } from './texts';

/** Whether this shop delivers furniture with its own vans, on a day that the shopper chooses. */
export const DELIVERS_FURNITURE = ['nesterra', 'pemmi'].includes(BUILD_CONCEPT);

/** Hours of a day in which furniture can be delivered. The chosen slot is sent to the backend as it was received. */
export interface DeliverySlot {
  startTime?: string;
  endTime?: string;
  expressSlot?: boolean;
}
export interface DeliverySlotDate {
  date: string;
  slots: DeliverySlot[];
}
/** Response with the delivery days of several shops. The app uses the last entry that belongs to a furniture shop. */
export interface DeliverySlotsResponse {
  deliverySlots?: { concept?: string; deliverySlots?: DeliverySlotDate[] }[];
  errorMessage?: string;
}

export interface FurnitureItem {
  images: { product?: string };
  title: string;
  qty: number;
}

interface SelectedSlot {
  selectedDeliveryPincode: string;
  selectedDeliverySlotMessage: string;
  selectedDeliverySlotDate: string;
  selectedDeliverySlot: DeliverySlot | null;
}
interface DeliverySlotsState extends SelectedSlot {
  showDeliverySlotFeature: boolean;
  errorMessage: string;
  showShimmer: boolean;
  furnitureItems: FurnitureItem[];
  deliverySlots: DeliverySlotDate[];
}

export const DEFAULT_SELECTED_DELIVERY_SLOT_REDUX_STATE: SelectedSlot = {
  selectedDeliveryPincode: '',
  selectedDeliverySlotMessage: '',
  selectedDeliverySlotDate: '',
  selectedDeliverySlot: null,
};
export const DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE: DeliverySlotsState = {
  showDeliverySlotFeature: false,
  errorMessage: '',
  showShimmer: false,
  furnitureItems: [],
  deliverySlots: [],
  ...DEFAULT_SELECTED_DELIVERY_SLOT_REDUX_STATE,
};

export const {
  reducer: deliverySlotsFeatureReducer,
  actions: {
    setDeliverySlots,
    updateDeliverySlots,
    updateSelectedDeliverySlotDetailsState,
    clearDeliverySlots,
    resetDeliverySlotsFeatureState,
    showDeliverySlotsFeatureShimmer,
  },
} = createSliceWithActions(DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE, {
  setDeliverySlots: ['SET_DELIVERY_SLOTS_FEATURE_REDUX_STATE', updateFields<DeliverySlotsState>],
  updateDeliverySlots: ['UPDATE_DELIVERY_SLOTS_FEATURE_REDUX_STATE', updateFields<DeliverySlotsState>],
  updateSelectedDeliverySlotDetailsState: [
    'UPDATE_SELECTED_DELIVERY_SLOT_DETAILS_STATE',
    (state, selected: Partial<SelectedSlot>) => ({ ...state, ...selected }),
  ],
  clearDeliverySlots: [
    'CLEAR_PREVIOUS_PINCODE_DELIVERY_SLOTS_STATES_BEFORE_CHANGE_PINCODE',
    ({ showDeliverySlotFeature, furnitureItems }) => ({
      ...DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE,
      showDeliverySlotFeature,
      furnitureItems,
    }),
  ],
  resetDeliverySlotsFeatureState: [
    'RESET_DELIVERY_SLOTS_FEATURE_STATE',
    () => DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE,
  ],
  showDeliverySlotsFeatureShimmer: [
    'SHOW_DELIVERY_SLOTS_FEATURE_SHIMMER',
    (state) => ({ ...state, showShimmer: true }),
  ],
});

export interface DeliverySlotsQuery {
  pincode?: string;
  /** Code of the state. */
  region?: string;
}
/**
 * Starts a request for the delivery days of an address. The app and the web shop share this action, but only the web
 * shop uses it. The response is dispatched with `updateDeliverySlotsStatus`, which no slice of the app stores.
 */
export const requestDeliverySlots = (payload: DeliverySlotsQuery = {}) => ({
  type: WATCH_GET_DELIVERY_SLOT_REQUEST,
  payload,
});
export const updateDeliverySlotsStatus = (payload: {
  deliverySlotApiProcessing: boolean;
  deliverySlotApiErrorMessage: string;
  deliverySlotsList?: DeliverySlotDate[];
}) => ({ type: 'UPDATE_FETCH_DELIVERY_SLOTS_API_STATUS', payload });

/** Loads the delivery days for the selected address again, after the first attempt has failed. */
export const retryDeliverySlots = () => ({ type: RETRY_DELIVERY_SLOTS });

export const getDeliverySlotsState = (state: RootState) => state.checkout.quickCheckout.deliverySlotsFeature;
export const isFurnitureInCart = (state: RootState) => getDeliverySlotsState(state).showDeliverySlotFeature;
export const getFurnitureItems = (state: RootState) => getDeliverySlotsState(state).furnitureItems;
export const getSelectedDeliveryDate = (state: RootState) =>
  formatNumericDate(getDeliverySlotsState(state).selectedDeliverySlotDate);

/** Returns a list with the chosen slot for the order confirmation. If no slot is chosen, its date is empty. */
export const getCustomerReservedSlotSelector = createSelector(
  getDeliverySlotsState,
  ({ selectedDeliverySlot: slot, selectedDeliverySlotDate }) => [
    {
      value: {
        deliverySlotdate: formatLongDate(selectedDeliverySlotDate),
        deliverySlotStartTime: slot?.startTime,
        deliverySlotEndTime: slot?.endTime,
        isExpress: slot?.expressSlot,
      },
    },
  ],
);

/** Returns the delivery days of a response, or the error message to show instead. */
export function getDeliverySlotsDataFromResponse({
  deliverySlots,
  errorMessage = '',
}: DeliverySlotsResponse = {}) {
  const createError = (message: string) => ({ errorMessage: message, deliverySlots: [] });
  if (errorMessage) return createError(errorMessage);
  if (!deliverySlots) return createError(NO_DELIVERY_MESSAGE);

  const furnitureShops = toRecordList(deliverySlots).filter(
    ({ concept }) => isNesterraConcept(concept) || isPemmiConcept(concept),
  );
  // If the response has entries for both furniture shops, the later one replaces the other.
  const days = furnitureShops.at(-1)?.deliverySlots;
  if (!Array.isArray(days)) return createError(NO_FREE_DAYS_MESSAGE);
  return { errorMessage: '', deliverySlots: toRecordList(days) };
}

/** Names under which the web shop uses this code. */
export {
  clearDeliverySlots as clearPreviousPincodeDeliverySlotsFeatureStatesBeforePincodChange,
  getDeliverySlotsState as getDeliverySlotDetailsSelector,
  getFurnitureItems as getDeliverySlotsItemsListSelector,
  getSelectedDeliveryDate as getSelectedDeliverySlotDateSelector,
  isFurnitureInCart as getShowDeliverySlotsStatusSelector,
  requestDeliverySlots as getDeliveySlotsAction,
  setDeliverySlots as setDeliverySlotsFeatureStateFromApiResponse,
  updateDeliverySlots as updateDeliverySlotsFeatureStateFromApiResponse,
  updateDeliverySlotsStatus as updateDeliverySlotApiStatusDetails,
};
