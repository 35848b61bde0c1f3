/** The address or store that the backend needs before it returns the payment methods. */
import { createSelector } from 'reselect';
import { BUILD_CONCEPT } from '@/config/build';
import { WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST } from '@/features/payment/state/actionTypes';
import { isGiftCardOnlyCart } from './cart';
import { getDeliverySlotsState } from './deliverySlots';
import {
  CLICK_AND_COLLECT,
  type ClickAndCollect,
  getShippingDetails,
  HOME_DELIVERY,
  type SavedAddress,
} from './shipping';
import { formatNumericDate } from './slotDates';

const toBillingAddress = ({ id = '', postalCode = '', region, country }: Partial<SavedAddress>) => ({
  id,
  postalCode,
  areaName: postalCode,
  region: { isocode: region?.isocode ?? '' },
  country: { isocode: country?.isocode ?? '' },
});

/**
 * Returns the delivery slot that is sent together with the address. The result is an empty object if the cart contains
 * no furniture, and undefined if the shopper hasn't chosen a day for the furniture yet.
 */
const getDeliverySlotForRequest = createSelector([getDeliverySlotsState], (slots) => {
  const { showDeliverySlotFeature: hasFurniture, selectedDeliverySlot, selectedDeliverySlotDate } = slots;
  if (!hasFurniture) return {};
  if (!selectedDeliverySlot) return undefined;
  const date = formatNumericDate(selectedDeliverySlotDate, 'DD-MM-YYYY');
  return { slots: [{ ...selectedDeliverySlot, date, concept: BUILD_CONCEPT.toUpperCase() }] };
});

/** Returns the selected store and the person who collects the order, or undefined if no store is selected. */
function createCollectionRequest({
  selectedStoreAddressId: storeCode,
  clickCollectCustomerData,
}: ClickAndCollect) {
  if (!storeCode) return undefined;
  const { customerName = '', email = '', mobileNumber = '' } = clickCollectCustomerData;
  // The backend expects these two values for every store.
  const fixedFields = { defaultPOS: true, collectionSelected: false };
  return { customerName, email, mobileNumber, ...fixedFields, storeCode };
}

/** Returns the address or the store for the order. Undefined until the shopper has completed the shipping step. */
export const getBillingDetailsRequestDataSelector = createSelector(
  [getShippingDetails, getDeliverySlotForRequest, isGiftCardOnlyCart],
  ({ shippingMethod, homeDelivery, clickAndCollect, defaultAddressForOnlyGc }, slots, hasOnlyGiftCards) => {
    if (shippingMethod === CLICK_AND_COLLECT) {
      const destination = createCollectionRequest(clickAndCollect);
      return destination && { shippingMethod, destination };
    }
    if (shippingMethod !== HOME_DELIVERY) return undefined;

    const { selectedShippingAddressId: selectedId, shippingAddressList } = homeDelivery;
    // Gift cards are sent by email, so this address is only used for the bill.
    if (hasOnlyGiftCards && !selectedId) {
      return { shippingMethod, destination: toBillingAddress(defaultAddressForOnlyGc) };
    }
    const address = selectedId && shippingAddressList.find(({ id }) => id === selectedId);
    if (!address || !slots) return undefined;
    return { shippingMethod, destination: { ...toBillingAddress(address), ...slots } };
  },
);
export type BillingRequest = NonNullable<ReturnType<typeof getBillingDetailsRequestDataSelector>>;

export const goToPaymentStep = () => ({
  type: WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST,
  payload: {},
});

/** Names under which the web shop uses this code. */
export {
  getDeliverySlotForRequest as getConstructedDeliverSlotObject,
  goToPaymentStep as fetchBillingDetailsForShippingAddressAction,
};
