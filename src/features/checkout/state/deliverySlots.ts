/** The date and hours at which furniture comes. */
import { createSelector } from 'reselect';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept, isPemmiConcept } from '@/config/shops';
import { toRecordList } from '@/services/records';
import { actionSlice, merge } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import { ASK_DELIVERY_SLOTS_AGAIN, WATCH_GET_DELIVERY_SLOT_REQUEST } from './actionTypes';
import { formatDate, getDeliverySlotDateWithFormat } from './slotDates';
import { COMMON_DELIVERY_SLOTS_API_ERROR_MESSAGE, ZELVO_SLOT_NOT_AVAILABLE_ERROR_MESSAGE } from './texts';

/** Shops that deliver furniture themselves. */
export const HAS_VAN = ['nesterra', 'pemmi'].includes(BUILD_CONCEPT);

/** Goes back to the services as it came. */
export interface DeliverySlot {
  startTime?: string;
  endTime?: string;
  expressSlot?: boolean;
}
export interface DeliverySlotDate {
  date: string;
  slots: DeliverySlot[];
}
/** One entry a shop; the app's own shops are the last that matters. */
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
    setDeliverySlotsFeatureStateFromApiResponse,
    updateDeliverySlotsFeatureStateFromApiResponse,
    updateSelectedDeliverySlotDetailsState,
    clearPreviousPincodeDeliverySlotsFeatureStatesBeforePincodChange,
    resetDeliverySlotsFeatureState,
    showDeliverySlotsFeatureShimmer,
  },
} = actionSlice(DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE, {
  setDeliverySlotsFeatureStateFromApiResponse: [
    'SET_DELIVERY_SLOTS_FEATURE_REDUX_STATE',
    merge<DeliverySlotsState>,
  ],
  updateDeliverySlotsFeatureStateFromApiResponse: [
    'UPDATE_DELIVERY_SLOTS_FEATURE_REDUX_STATE',
    merge<DeliverySlotsState>,
  ],
  updateSelectedDeliverySlotDetailsState: [
    'UPDATE_SELECTED_DELIVERY_SLOT_DETAILS_STATE',
    (state, selected: Partial<SelectedSlot>) => ({ ...state, ...selected }),
  ],
  clearPreviousPincodeDeliverySlotsFeatureStatesBeforePincodChange: [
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
  /** The state's code. */
  region?: string;
}
/** Asks for the days on which furniture can come. The next action tells how that goes; no slice keeps it. */
export const getDeliveySlotsAction = (payload: DeliverySlotsQuery = {}) => ({
  type: WATCH_GET_DELIVERY_SLOT_REQUEST,
  payload,
});
export const updateDeliverySlotApiStatusDetails = (payload: {
  deliverySlotApiProcessing: boolean;
  deliverySlotApiErrorMessage: string;
  deliverySlotsList?: DeliverySlotDate[];
}) => ({ type: 'UPDATE_FETCH_DELIVERY_SLOTS_API_STATUS', payload });

/** For the days below the chosen address, where they could not be had. */
export const retryDeliverySlots = () => ({ type: ASK_DELIVERY_SLOTS_AGAIN });

export const getDeliverySlotDetailsSelector = (state: RootState) =>
  state.checkout.quickCheckout.deliverySlotsFeature;
/** The cart holds furniture. */
export const getShowDeliverySlotsStatusSelector = (state: RootState) =>
  getDeliverySlotDetailsSelector(state).showDeliverySlotFeature;
export const getDeliverySlotsItemsListSelector = (state: RootState) =>
  getDeliverySlotDetailsSelector(state).furnitureItems;
export const getSelectedDeliverySlotDateSelector = (state: RootState) =>
  getDeliverySlotDateWithFormat(getDeliverySlotDetailsSelector(state).selectedDeliverySlotDate);

/** As the order's confirmation shows it; one without a date where there is none. */
export const getCustomerReservedSlotSelector = createSelector(
  getDeliverySlotDetailsSelector,
  ({ selectedDeliverySlot: slot, selectedDeliverySlotDate }) => [
    {
      value: {
        deliverySlotdate: formatDate(selectedDeliverySlotDate),
        deliverySlotStartTime: slot?.startTime,
        deliverySlotEndTime: slot?.endTime,
        isExpress: slot?.expressSlot,
      },
    },
  ],
);

/** The days, or what the picker says instead. */
export function getDeliverySlotsDataFromResponse({
  deliverySlots,
  errorMessage = '',
}: DeliverySlotsResponse = {}) {
  const none = (reason: string) => ({ errorMessage: reason, deliverySlots: [] });
  if (!deliverySlots && !errorMessage) return none(COMMON_DELIVERY_SLOTS_API_ERROR_MESSAGE);
  if (errorMessage) return none(errorMessage);
  const ofFurnitureShops = toRecordList(deliverySlots).filter(
    ({ concept }) => isNesterraConcept(concept) || isPemmiConcept(concept),
  );
  const dates = ofFurnitureShops.at(-1)?.deliverySlots;
  return Array.isArray(dates)
    ? { errorMessage: '', deliverySlots: toRecordList(dates) }
    : none(ZELVO_SLOT_NOT_AVAILABLE_ERROR_MESSAGE);
}
