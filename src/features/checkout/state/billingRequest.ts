/** The address or store that the backend needs before it returns the payment methods. */
import { createSelector } from 'reselect';
import { BUILD_CONCEPT } from '@/config/build';
import { WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST } from '@/features/payment/state/actionTypes';
import type { RootState } from '@/shell/store/reducers';
import { getSkipShippingState } from './cart';
import { getDeliverySlotDetailsSelector } from './deliverySlots';
import { CLICK_AND_COLLECT, HOME_DELIVERY, type SavedAddress } from './shipping';
import { getDeliverySlotDateWithFormat } from './slotDates';

const toBillingAddress = ({ id = '', postalCode = '', region, country }: Partial<SavedAddress>) => ({
  id,
  postalCode,
  areaName: postalCode,
  region: { isocode: region?.isocode ?? '' },
  country: { isocode: country?.isocode ?? '' },
});

/**
 * Returns the delivery slot to send with the address: nothing unless the cart contains furniture, and undefined while
 * the shopper still has to choose a day for it.
 */
const getConstructedDeliverSlotObject = createSelector([getDeliverySlotDetailsSelector], (slots) => {
  const { showDeliverySlotFeature: hasFurniture, selectedDeliverySlot, selectedDeliverySlotDate } = slots;
  if (!hasFurniture) return {};
  if (!selectedDeliverySlot) return undefined;
  const date = getDeliverySlotDateWithFormat(selectedDeliverySlotDate, 'DD-MM-YYYY');
  return { slots: [{ ...selectedDeliverySlot, date, concept: BUILD_CONCEPT.toUpperCase() }] };
});

const getShippingDetails = (state: RootState) => state.checkout.quickCheckout.shippingDetails;

/** Returns where the order goes. Undefined until the shopper has chosen everything that the shipping step needs. */
export const getBillingDetailsRequestDataSelector = createSelector(
  [getShippingDetails, getConstructedDeliverSlotObject, getSkipShippingState],
  ({ shippingMethod, homeDelivery, clickAndCollect, defaultAddressForOnlyGc }, slots, hasOnlyGiftCards) => {
    if (shippingMethod === CLICK_AND_COLLECT) {
      const { selectedStoreAddressId: storeCode, clickCollectCustomerData } = clickAndCollect;
      if (!storeCode) return undefined;
      const { customerName = '', email = '', mobileNumber = '' } = clickCollectCustomerData;
      const contact = { customerName, email, mobileNumber };
      const store = { defaultPOS: true, collectionSelected: false, storeCode };
      return { shippingMethod, destination: { ...contact, ...store } };
    }
    if (shippingMethod !== HOME_DELIVERY) return undefined;

    const { selectedShippingAddressId: selectedId, shippingAddressList } = homeDelivery;
    if (hasOnlyGiftCards && !selectedId) {
      return { shippingMethod, destination: toBillingAddress(defaultAddressForOnlyGc) };
    }
    const address = selectedId && shippingAddressList.find(({ id }) => id === selectedId);
    if (!address || !slots) return undefined;
    return { shippingMethod, destination: { ...toBillingAddress(address), ...slots } };
  },
);
export type BillingRequest = NonNullable<ReturnType<typeof getBillingDetailsRequestDataSelector>>;

export const fetchBillingDetailsForShippingAddressAction = () => ({
  type: WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST,
  payload: {},
});
