/** What shoppers see, tap and buy, in the standard events of the app-analytics service. All prices are in rupees. */
import { logEvent } from '@/platform/firebase';
import { getItem, removeItem, setItem } from '../storage';
import { log, withDevice } from './report';

const currency = 'INR';

/** The promotion that the shopper tapped last. What they add and buy after that is put down to it. */
export const LATEST_BANNER = 'latest_banner_clicked';

const withLatestBanner = async (parameters: object) => ({ ...parameters, ...(await getItem(LATEST_BANNER)) });

export interface PromotionEventData {
  promotion_id: string;
  promotion_name: string;
  /** The banner's place in its block, from 1. */
  creative_slot?: string | number;
}

export async function bannerImpressionAndClickEvent(
  { creative_slot = '', ...promotion }: PromotionEventData,
  kind: 'promoView' | 'promotionClick',
) {
  const banner = { ...promotion, creative_slot: `Slot${creative_slot}` };
  if (kind === 'promotionClick') await setItem(LATEST_BANNER, banner);
  await log(kind === 'promotionClick' ? 'select_promotion' : 'view_promotion', banner);
}

export const productImpressionTracker = (items: readonly object[]) =>
  log('view_item_list', { currencyCode: currency, items });

/** For an app on its way to the background: what it still has to read may come too late. */
export const productImpressionTrackerBackground = (items: readonly object[], kvzID: string) =>
  logEvent('view_item_list', { currencyCode: currency, items, kvzID });

export const productClick = (item: object) => log('select_item', { items: [item] });

export const productDetails = (item: object, value: number) =>
  log('view_item', { currency, value, items: [item] });

export const addToCartClick = (item: object, value: number) =>
  log('add_to_cart', withLatestBanner({ currency, value, items: [item] }));

export const removeFromCartGAEvent = (item: object, value: number) =>
  log('remove_from_cart', {
    currency,
    value,
    items: [item],
    event_category: 'Remove From Cart',
    event_action: 'Item Removed',
  });

export const beginCheckoutClick = (data: object, value: number) =>
  log('begin_checkout', { ...data, value, currency });

/** Steps of the checkout that the service knows itself. They are counted by shopper only. */
const STANDARD_STEPS = ['view_cart', 'add_shipping_info', 'add_payment_info', 'purchase'];

export interface CheckoutRecord {
  event: string;
  [parameter: string]: unknown;
}

export async function newCheckoutEventTracker({ event, ...data }: CheckoutRecord) {
  if (event === 'purchase') {
    if (await log(event, withLatestBanner(data))) await removeItem(LATEST_BANNER);
  } else await log(event, STANDARD_STEPS.includes(event) ? data : withDevice(data));
}
