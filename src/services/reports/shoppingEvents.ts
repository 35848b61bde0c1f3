/** Reports to analytics which products and banners shoppers see, tap and buy. These are standard events. */
import { logEvent } from '@/platform/firebase';
import { readStoredRecord, removeStoredValue, storeRecord } from '../storage';
import { addDeviceId, reportEvent } from './reportEvent';

const currency = 'INR';

/**
 * Storage key of the banner that the shopper tapped last. It is reported with the products that they add and buy
 * afterwards, because these count as the banner's success.
 */
export const LATEST_BANNER_KEY = 'latest_banner_clicked';

const addLastTappedBanner = async (parameters: object) => ({
  ...parameters,
  ...(await readStoredRecord(LATEST_BANNER_KEY)),
});

export interface PromotionEventData {
  promotion_id: string;
  promotion_name: string;
  /** Position of the banner in its group, from 1. */
  creative_slot?: string | number;
}

/** Reports that the shopper has seen or tapped a banner. */
export async function reportBannerEvent(
  { creative_slot = '', ...promotion }: PromotionEventData,
  event: 'promoView' | 'promotionClick',
) {
  const banner = { ...promotion, creative_slot: `Slot${creative_slot}` };
  const isTap = event === 'promotionClick';
  if (isTap) await storeRecord(LATEST_BANNER_KEY, banner);
  await reportEvent(isTap ? 'select_promotion' : 'view_promotion', banner);
}

export const reportSeenProducts = (items: readonly object[]) =>
  reportEvent('view_item_list', { currencyCode: currency, items });

/**
 * Reports which products the shopper has seen when the app goes to the background. The caller passes the loyalty
 * number, because the phone may suspend the app before the number is read from the storage.
 */
export const reportSeenProductsInBackground = (items: readonly object[], kvzID: string) =>
  logEvent('view_item_list', { currencyCode: currency, items, kvzID });

export const reportProductTap = (item: object) => reportEvent('select_item', { items: [item] });

export const reportProductView = (item: object, value: number) =>
  reportEvent('view_item', { currency, value, items: [item] });

export const reportAddToCart = (item: object, value: number) =>
  reportEvent('add_to_cart', addLastTappedBanner({ currency, value, items: [item] }));

export const reportRemoveFromCart = (item: object, value: number) =>
  reportEvent('remove_from_cart', {
    currency,
    value,
    items: [item],
    event_category: 'Remove From Cart',
    event_action: 'Item Removed',
  });

export const reportBeginCheckout = (data: object, value: number) =>
  reportEvent('begin_checkout', { ...data, value, currency });

/** Steps of the checkout for which analytics has a standard event. These events don't contain the device's id. */
const STANDARD_CHECKOUT_EVENTS = ['view_cart', 'add_shipping_info', 'add_payment_info', 'purchase'];

export interface CheckoutRecord {
  event: string;
  [parameter: string]: unknown;
}

/**
 * Reports a step of the checkout. An order is reported together with the banner that the shopper tapped last.
 * Afterwards, the banner is forgotten, so that it isn't reported with the next order, too.
 */
export async function reportCheckoutEvent({ event, ...data }: CheckoutRecord) {
  if (event === 'purchase') {
    const isReported = await reportEvent(event, addLastTappedBanner(data));
    if (isReported) await removeStoredValue(LATEST_BANNER_KEY);
    return;
  }
  const isStandardEvent = STANDARD_CHECKOUT_EVENTS.includes(event);
  await reportEvent(event, isStandardEvent ? data : addDeviceId(data));
}

/** Names under which the web shop uses this code. */
export {
  reportAddToCart as addToCartClick,
  reportBannerEvent as bannerImpressionAndClickEvent,
  reportBeginCheckout as beginCheckoutClick,
  reportCheckoutEvent as newCheckoutEventTracker,
  reportProductTap as productClick,
  reportProductView as productDetails,
  reportRemoveFromCart as removeFromCartGAEvent,
  reportSeenProducts as productImpressionTracker,
  reportSeenProductsInBackground as productImpressionTrackerBackground,
};
