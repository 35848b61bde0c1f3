/** Reports to analytics what the shopper does between the basket and the confirmed order. */

import type { CartItem } from '@/features/basket/state/cartItems';
import type { ConfirmedOrderRecord } from '@/features/payment/state/orderConfirmation';
import { logFailure } from '@/platform/log';
import { toList } from '@/services/records';
import { type CheckoutRecord, reportCheckoutEvent } from '@/services/reports/shoppingEvents';

interface CheckoutStepFields {
  eventCategory?: string;
  eventAction?: string;
  eventLabel?: string;
  eventName?: string;
}

/** The fields that are always the same for a step of the checkout. The caller adds other fields. */
export const CheckoutEventType = {
  CHANGE_DELIVERY_MODE: {},
  ADD_NEW_ADDRESS: { eventAction: 'Home Delivery', eventLabel: 'Added Adress' },
  CLICK_AND_COLLECT_SELECT_STORE: { eventAction: 'Click and Collect' },
  ORDER_DETAILS_CLICK: { eventAction: 'Order Summary', eventLabel: 'Details clicked' },

  CHANGE_PAYMENT_MODE: { eventAction: 'Payment Mode Switch' },
  UPI_OPTION_SELECTION: { eventAction: 'Payment Mode Switch' },
  ADD_NEW_CARD: { eventAction: 'Add new card', eventLabel: 'Add a new card' },
  SELECT_MY_CREDITS: { eventAction: 'My Credits', eventLabel: 'Checked' },
  APPLY_GIFT_CARD: { eventAction: 'Gift Card', eventLabel: 'Apply Gift Card' },
  APPLY_KVZ_POINTS: { eventAction: 'KVZ Points', eventLabel: 'Apply KVZ' },
  VERIFY_VPA_CLICK: {
    eventCategory: 'Validate UPI',
    eventAction: 'verify VPA',
    eventLabel: 'verify VPA',
    eventName: 'validateVPA',
  },
  VERIFY_VPA_PROPS: { eventCategory: 'Validate UPI', eventName: 'validateVPA' },
  PAYNOW_CLICK: { eventAction: 'Pay Now Clicked' },
  PAYMENT_SUCCESS: { eventAction: 'Payment Successful' },

  SAVED_CARD_WITH_BANK_OFFER: { eventAction: 'Saved cards clicked', eventLabel: 'with offer' },
  SAVED_CARD_WITHOUT_BANK_OFFER: { eventAction: 'Saved cards clicked', eventLabel: 'without offer' },
  NEW_CARD_WITH_BANK_OFFER: { eventAction: 'New cards clicked', eventLabel: 'with offer' },
  NEW_CARD_WITHOUT_BANK_OFFER: { eventAction: 'New cards clicked', eventLabel: 'without offer' },
  FRESH_CARD_WITH_BANK_OFFER: { eventAction: 'Fresh cards clicked', eventLabel: 'with offer' },
  FRESH_CARD_WITHOUT_BANK_OFFER: { eventAction: 'Fresh cards clicked', eventLabel: 'without offer' },
  PAYNOW_WITH_BANK_OFFER: { eventAction: 'Paynow clicked', eventLabel: 'with offer' },
  PAYNOW_WITHOUT_BANK_OFFER: { eventAction: 'Paynow clicked', eventLabel: 'without offer' },
} as const satisfies Readonly<Record<string, CheckoutStepFields>>;

interface CheckoutStep {
  eventType: CheckoutStepFields;
  data?: CheckoutStepFields & { selectedPaymentMode?: string; quantityBought?: number; totalPrice?: number };
}

/** Creates a function that returns the data of an event: the fixed fields of a step and the fields from the caller. */
const createStepDataGetter =
  (event: string, eventCategory: string) =>
  ({ eventType, data }: CheckoutStep): CheckoutRecord => ({ event, eventCategory, ...eventType, ...data });

export const getShippingEventData = createStepDataGetter('shippingPage', 'Shipping Page');
export const getPaymentEventData = createStepDataGetter('paymentPage', 'Payment Page');
const getBankOfferEventData = createStepDataGetter('bankInstantDiscount', 'Payment Page');

export const reportBankOfferEvent = (step: CheckoutStep) => reportCheckoutEvent(getBankOfferEventData(step));

export const reportBnplEvent = ({ data }: { data: { event: string; eventAction: string } }) =>
  reportCheckoutEvent({ eventCategory: 'BNPL', ...data });

/**
 * Creates a function that reads the data of an event from a cart or an order. If this fails, the function returns the
 * event without data, because a report must never break the screen that sends it.
 */
const createEventDataGetter =
  <Source>(event: string, collectData: (source: Source) => object) =>
  (source: Source): CheckoutRecord => {
    try {
      return { event, ...collectData(source) };
    } catch (error) {
      logFailure(`Error in reading for ${event}:`, error);
      return { event };
    }
  };

type BasketEntry = Partial<
  Pick<CartItem, 'name' | 'code' | 'colorVariantCode' | 'brand' | 'categories' | 'allCategories' | 'price'>
>;

interface Basket {
  data: { cartItems: readonly BasketEntry[]; totalPrice?: number };
}

export const getCartPageEventData = createEventDataGetter(
  'view_cart',
  ({ data: { cartItems, totalPrice = 0 } }: Basket) => ({
    currency: 'INR',
    value: totalPrice,
    items: cartItems.map(({ categories, allCategories, ...entry }) => ({
      item_name: entry.name ?? '',
      item_id: entry.code ?? '',
      item_variant: entry.colorVariantCode ?? '',
      item_brand: entry.brand ?? '',
      item_category: categories?.[0]?.code ?? '',
      item_category1: allCategories?.[0]?.value ?? '',
      item_category2: allCategories?.[1]?.value ?? '',
      item_category3: allCategories?.[2]?.value ?? '',
      price: entry.price ?? 0,
    })),
  }),
);

/** A cart entry from the backend. If it has `entries`, it is a combo, which consists of several products. */
interface CartEntry {
  product?: {
    name?: string;
    code?: string;
    price?: { value?: number };
    brand?: { name?: string };
    categories?: readonly { name?: string }[];
    colorVariantCode?: string;
    baseProduct?: string;
  };
  entries?: readonly CartEntry[];
}

/** Returns the products of the cart, including the products of combos. */
function extractProductsList(entries?: readonly CartEntry[]): readonly NonNullable<CartEntry['product']>[] {
  if (!toList(entries).length) logFailure('Incorrect cartItems value received');
  return toList(entries).flatMap((entry) =>
    entry.entries ? extractProductsList(entry.entries) : [entry.product ?? {}],
  );
}

const toAnalyticsItems = (entries: readonly CartEntry[] | undefined, item_list_name: string) =>
  extractProductsList(entries).map((product) => ({
    item_name: product.name ?? '',
    item_id: product.code ?? '',
    item_variant: product.colorVariantCode || product.baseProduct || '',
    item_brand: product.brand?.name ?? '',
    item_category: product.categories?.[0]?.name ?? '',
    item_list_name,
    // The lists of the shipping and the payment step have the same id in analytics.
    item_list_id: 'L001',
    price: product.price?.value ?? '',
  }));

interface Cart {
  cartItems?: readonly CartEntry[];
  totalPrice?: number;
}

export const getShippingInfoEventData = createEventDataGetter(
  'add_shipping_info',
  ({
    data: { cartItems, shippingMethod, totalPrice = 0 },
  }: {
    data: Cart & { shippingMethod: 'HomeDelivery' | 'ClickCollect' };
  }) => ({
    currency: 'INR',
    value: totalPrice,
    shipping_tier: shippingMethod,
    items: toAnalyticsItems(cartItems, 'CheckoutPage'),
  }),
);

export const getPaymentInfoEventData = createEventDataGetter(
  'add_payment_info',
  ({ data: { cartItems, paymentMethod, totalPrice = 0 } }: { data: Cart & { paymentMethod: string } }) => ({
    currency: 'INR',
    value: totalPrice,
    payment_type: paymentMethod,
    items: toAnalyticsItems(cartItems, 'PaymentCheckoutPage'),
  }),
);

type Order = NonNullable<ConfirmedOrderRecord['order']>;
type OrderedProduct = NonNullable<NonNullable<Order['entries']>[number]['product']>;

/**
 * Returns the names of the product's categories as the fields `item_category`, `item_category2` and so on. If both
 * lists have a name at the same position, the one from `allCategories` is used.
 */
function getCategoryFields({ categories, allCategories }: OrderedProduct) {
  const names = toList(categories).map(({ name }) => name);
  for (const [index, { value: preferredName }] of toList(allCategories).entries()) {
    if (preferredName) names[index] = preferredName;
  }
  const fields: Record<string, string> = {};
  for (const [index, name] of names.entries()) {
    const fieldName = index === 0 ? 'item_category' : `item_category${index + 1}`;
    if (name) fields[fieldName] = name;
  }
  return fields;
}

export const getThankYouPageEventData = createEventDataGetter('purchase', (order: Order) => ({
  transaction_id: order.code ?? '',
  value: order.totalPrice?.value ?? 0,
  tax: order.totalTax?.value ?? 0,
  shipping: order.deliveryCost?.value ?? 0,
  currency: order.totalPrice?.currencyIso ?? 'INR',
  coupon: order.appliedVouchers?.[0]?.voucherCode ?? '',
  items: toList(order.entries).map((entry, index) => {
    const product = entry.product ?? {};
    const [voucher] = toList(entry.appliedVoucherData);
    const price = entry.basePrice?.value ?? 0;
    return {
      item_id: product.code ?? '',
      item_name: product.name ?? '',
      affiliation: order.store ?? '',
      coupon: (voucher?.isVoucherApplicable && voucher.voucherCode) || '',
      discount: (entry.totalPrice?.value ?? 0) - price,
      index,
      item_brand: product.brand?.name ?? '',
      item_list_id: 'checkout_page',
      item_list_name: 'Checkout Page',
      item_variant: product.colorVariantCode ?? '',
      price,
      quantity: entry.quantity ?? 1,
      ...getCategoryFields(product),
    };
  }),
}));

/** Names under which the web shop uses this code. */
export { reportBankOfferEvent as pushBinBasedOfferEvent, reportBnplEvent as pushBnplEventData };
