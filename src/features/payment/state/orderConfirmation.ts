/** The order that the confirmation page shows: the services' answer, or built here when nothing was left to pay online. */

import { createSelector } from 'reselect';
import type { CollectionStore, SavedAddress } from '@/features/checkout/state/shipping';
import { HOME_PATH } from '@/services/navigation/routes';
import { getUserInfo } from '@/services/session/user';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import { ORDER_PLACED, THANKYOU_PAGE_REQUEST } from './actionTypes';

export const ORDERS = `${HOME_PATH}/my-account/orders`;
export const NOT_KNOWN_YET =
  'Your order may have been placed. Please check your orders before you order again.';

interface Price {
  value?: number;
  currencyIso?: string;
}

export interface ConfirmedOrderEntry {
  product?: {
    code?: string;
    name?: string;
    colorVariantCode?: string;
    brand?: { name?: string };
    categories?: { code?: string; name?: string }[];
    allCategories?: { value?: string }[];
    images?: { url?: string }[];
    concept?: { name?: string };
  };
  quantity?: number;
  basePrice?: Price;
  totalPrice?: Price;
  appliedVoucherData?: { isVoucherApplicable?: boolean; voucherCode?: string }[];
  /** The products of a combo. */
  entries?: ConfirmedOrderEntry[];
  deliveryPointOfService?: CollectionStore;
}

export interface ConfirmedOrderRecord {
  /** What the services were asked about: the gateway's number may stand for the order's code. */
  orderId?: string;
  isClickCollect?: boolean;
  /** When the furniture comes. */
  zelvoConfirmedDeliverySlot?: {
    value?: {
      deliverySlotdate?: string;
      deliverySlotStartTime?: string;
      deliverySlotEndTime?: string;
      isExpress?: boolean;
    };
  }[];
  order?: {
    code?: string;
    clickCollect?: boolean;
    deliveryAddress?: Partial<SavedAddress> & { email?: string };
    entries?: ConfirmedOrderEntry[];
    appliedVouchers?: { voucherCode?: string; value?: number }[];
    totalPrice?: Price;
    totalTax?: Price;
    deliveryCost?: Price;
    totalItems?: number;
    store?: string;
    loyaltyInfo?: { totalAvailablePoints?: number } | null;
    loyaltyMemberData?: { memberLinkingStatus?: string };
    /** What the order earns. */
    totalLoyaltyPoints?: number;
  };
}

export const thankYouPageReducer = requestSlice<ConfirmedOrderRecord>(THANKYOU_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export const {
  init: thankYouPageInit,
  start: getThankYouPage,
  success: thankYouPageSuccess,
  failure: thankYouPageFailure,
} = requestActions<{ orderId: string }, ConfirmedOrderRecord>(THANKYOU_PAGE_REQUEST);
export const resetThankYouPageState = () => ({ type: THANKYOU_PAGE_REQUEST.RESET });

export interface PlacedOrder {
  orderId: string;
  /** Missing where a bank was asked. */
  paymentMethod?: string;
  isBasketKept?: boolean;
}
/** Its number outlives the session. Unless the basket is kept, it is done with, and whoever counts sales learns of the order. */
export const orderPlaced = (payload: PlacedOrder) => ({ type: ORDER_PLACED, payload });

export const getThankYouPageResponse = (state: RootState) => state.thankYouPageReducer;
export const getThankYouPageData = (state: RootState) => getThankYouPageResponse(state).data;

export type ConfirmedOrder = NonNullable<ConfirmedOrderRecord['order']>;
const NO_ORDER: ConfirmedOrder = {};
export const getConfirmedOrder = (state: RootState) => getThankYouPageData(state).order ?? NO_ORDER;

/** Reward points: whether the shopper collects them, and what the order earns. */
export const getKvzData = createSelector(
  [getConfirmedOrder, getUserInfo],
  ({ loyaltyMemberData, totalLoyaltyPoints = 0 }, { loyaltyStatus = '' }) => ({
    memberLinkingStatus: loyaltyMemberData?.memberLinkingStatus ?? loyaltyStatus,
    earnedLoyaltyPoints: totalLoyaltyPoints,
  }),
);

/** The store that keeps a collected order. */
export const getClickAndCollectData = createSelector(getConfirmedOrder, ({ entries }) => {
  const {
    displayName = '',
    address,
    workingHours = '',
    geoPoint,
  } = entries?.[0]?.deliveryPointOfService ?? {};
  return {
    storeName: displayName,
    storeAddress: [address?.formattedAddress, address?.phone].filter(Boolean).join(', '),
    storeTiming: workingHours,
    storeGeoPoint: geoPoint,
  };
});
