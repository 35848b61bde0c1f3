/** The order that the confirmation page shows: the services' answer, or built here when nothing was left to pay online. */

import type { CollectionStore, SavedAddress } from '@/features/checkout/state/shipping';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import { THANKYOU_PAGE_REQUEST } from './actionTypes';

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
