/** Where the order goes, as the services want to know it before they offer ways to pay. */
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

/** Goes with the address of a cart that holds furniture; undefined while its day is still to be chosen. */
const getConstructedDeliverSlotObject = createSelector([getDeliverySlotDetailsSelector], (slots) => {
  const { showDeliverySlotFeature, selectedDeliverySlot, selectedDeliverySlotDate } = slots;
  if (!showDeliverySlotFeature) return {};
  if (!selectedDeliverySlot) return undefined;
  const date = getDeliverySlotDateWithFormat(selectedDeliverySlotDate, 'DD-MM-YYYY');
  return { slots: [{ ...selectedDeliverySlot, date, concept: BUILD_CONCEPT.toUpperCase() }] };
});

const getShippingDetails = (state: RootState) => state.checkout.quickCheckout.shippingDetails;

/** Undefined until the shopper has chosen all that is needed. */
export const getBillingDetailsRequestDataSelector = createSelector(
  [getShippingDetails, getConstructedDeliverSlotObject, getSkipShippingState],
  ({ shippingMethod, homeDelivery, clickAndCollect, defaultAddressForOnlyGc }, slot, skipsShipping) => {
    if (shippingMethod === CLICK_AND_COLLECT) {
      const { selectedStoreAddressId: storeCode, clickCollectCustomerData } = clickAndCollect;
      const { customerName = '', email = '', mobileNumber = '' } = clickCollectCustomerData;
      const contact = { customerName, email, mobileNumber };
      return storeCode
        ? { shippingMethod, place: { ...contact, defaultPOS: true, collectionSelected: false, storeCode } }
        : undefined;
    }
    if (shippingMethod !== HOME_DELIVERY) return undefined;
    const { selectedShippingAddressId: chosen, shippingAddressList } = homeDelivery;
    if (skipsShipping && !chosen) return { shippingMethod, place: toBillingAddress(defaultAddressForOnlyGc) };
    const address = chosen && shippingAddressList.find(({ id }) => id === chosen);
    return address && slot ? { shippingMethod, place: { ...toBillingAddress(address), ...slot } } : undefined;
  },
);
export type BillingRequest = NonNullable<ReturnType<typeof getBillingDetailsRequestDataSelector>>;

export const fetchBillingDetailsForShippingAddressAction = () => ({
  type: WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST,
  payload: {},
});
