/** Reports to analytics what the shopper does on the basket page. */

import type { CartItem } from '@/features/basket/state/cartItems';
import type { ChosenFavouriteSize, FavouriteRailEntry } from '@/features/basket/state/favourites';
import type { CartDrawer, UndoItem } from '@/features/basket/state/page';
import { getCategoriesFromProductUrl } from '@/services/encoding';
import { reportCustomEvent } from '@/services/reports';
import type { AnalyticsEventData } from '@/services/reports/eventDefinitions';
import { reportAddToCart, reportRemoveFromCart } from '@/services/reports/shoppingEvents';

/** The fields that are always the same for an event. The caller adds other fields. */
const CART_EVENTS = {
  ADD_TO_FAVIOURITES_EVENT: { eventAction: 'add to favourites' },
  CHANGE_QTY_EVENT: { eventAction: 'change quantity' },
  KVZ_EVENT: { eventAction: 'KVZ' },
  FAVIOURITES_RAIL_EVENT: { eventAction: 'favourites' },
  PROMOCODE_EVENT: { eventAction: 'promocode' },
  SUBTOTAL_EVENT: { eventAction: 'subtotal' },
  CHECKOUT_EVENT: { eventAction: 'checkout', eventValue: 1, eventLabel: 'Basket Page' },
  PROMO_POPUP_EVENT: { eventAction: 'promo popup' },
  UNDO_EVENT: { eventAction: 'undo' },
} as const satisfies Readonly<Record<string, AnalyticsEventData>>;

interface CartEvent<Type> {
  eventType: Type;
  data?: AnalyticsEventData;
}

/** Returns the data of an event without reporting it, because some events are only reported after a sign-in. */
export const getCartEventData = ({
  eventType,
  data,
}: CartEvent<keyof typeof CART_EVENTS>): AnalyticsEventData => ({
  eventCategory: 'Cart',
  ...CART_EVENTS[eventType],
  ...data,
});

/** Reports that the shopper has opened or closed the drawer with the price details. Ignores all other drawers. */
export async function reportPriceDrawer(isOpen: boolean, drawer: CartDrawer['type']) {
  if (drawer !== 'SHOW_PRICE_BREAKUP_DRAWER') return;
  const eventLabel = isOpen ? 'expand' : 'collapse';
  await reportCustomEvent(getCartEventData({ eventType: 'SUBTOTAL_EVENT', data: { eventLabel } }));
}

const PROMO_CODE_EVENTS = {
  PROMO_SECTION_CLICK: { eventAction: 'promoclick', eventLabel: 'click' },
  PROMO_CODE_SELECTED: { eventAction: 'promochoose' },
  PROMO_CODE_REMOVED: { eventAction: 'promoremove' },
  APPLY_VOUCHER_OR_PROMO_CODE: { eventLabel: 'apply' },
  APPLY_VOUCHER_OR_PROMO_CODE_API_STATUS: {},
} as const;

export const reportPromoCodeEvent = ({ eventType, data }: CartEvent<keyof typeof PROMO_CODE_EVENTS>) =>
  reportCustomEvent(
    getCartEventData({ eventType: 'PROMOCODE_EVENT', data: { ...PROMO_CODE_EVENTS[eventType], ...data } }),
  );

const UNDO_LABELS = { UNDO_REMOVED_ITEM: 'remove', UNDO_ITEM_FROM_FAVOURITE_TO_BASKET: 'addtofav' } as const;

export const reportUndo = (undo: UndoItem['requestType']) =>
  reportCustomEvent(getCartEventData({ eventType: 'UNDO_EVENT', data: { eventLabel: UNDO_LABELS[undo] } }));

type RemovedEntry = Partial<
  Pick<CartItem, 'code' | 'colorVariantCode' | 'name' | 'offerPrice' | 'brand' | 'url' | 'color' | 'quantity'>
>;

export const reportRemovedItem = ({ data: entry }: { data: RemovedEntry }) => {
  const { offerPrice: price = 0 } = entry;
  const item = {
    item_id: entry.code ?? entry.colorVariantCode ?? '',
    item_name: entry.name ?? '',
    price,
    item_brand: entry.brand ?? '',
    item_category: getCategoriesFromProductUrl(entry.url).path,
    item_variant: entry.color ?? '',
    quantity: entry.quantity ?? 0,
  };
  return reportRemoveFromCart(item, price);
};

/** Reports that the shopper has added one of their favourites to the basket while they were on the basket page. */
export function reportFavouriteAddedToBasket(
  product: NonNullable<FavouriteRailEntry['productData']>,
  selection: Partial<ChosenFavouriteSize>,
) {
  const price = product.price?.value ?? 0;
  const { segment, vertical } = getCategoriesFromProductUrl(product.url);
  const productId = product.code || product.colorVariantCode || '';
  const item = {
    // Don't remove these empty fields, because existing analytics reports need them.
    name: '',
    id: '',
    brand: '',
    variant: '',
    item_name: product.name ?? '',
    item_id: selection.code || selection.id || productId,
    price,
    item_brand: product.brand?.name ?? '',
    quantity: 1,
    // The meaning of each number is defined in analytics.
    dimension9: selection.colorVariantCode || selection.code || selection.id || productId,
    dimension12: 'favourites',
    dimension13: segment,
    dimension14: vertical,
    dimension16: selection.size || 'Not applicable',
    dimension17: (product.stock?.stockLevel ?? 0) > 0 ? 'In stock' : 'Out of stock',
    dimension18: product.color ?? '',
    dimension19: 'No Discount',
    item_variant: product.color ?? '',
  };
  return reportAddToCart(item, price);
}

/** Names under which the web shop uses this code. */
export {
  reportFavouriteAddedToBasket as handleAddFavouriteItemToCartEventData,
  reportPriceDrawer as handleDrawerEventData,
  reportPromoCodeEvent as handleCartPromocodeSectionEventData,
  reportRemovedItem as handleRemoveItemFromCartEventData,
  reportUndo as handleUndoItemStateEventData,
};
