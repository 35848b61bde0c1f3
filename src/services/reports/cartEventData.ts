/** What the app-analytics service is told of the basket page. */

import type { CartItem } from '@/features/basket/state/cartItems';
import type { FavouriteItemSelection, FavouriteRailEntry } from '@/features/basket/state/favourites';
import type { CartDrawer, UndoItem } from '@/features/basket/state/page';
import { getCategoryInfoFromPDPUrl } from '@/services/encoding';
import { pushGaEvent } from '@/services/reports';
import type { AnalyticsEventData } from '@/services/reports/kinds';
import { addToCartClick, removeFromCartGAEvent } from '@/services/reports/shopping';

/** What each event always says. The rest comes from its caller. */
const EVENTS = {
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

/** Made apart from its sending, because some events are sent only after a sign-in. */
export const getCartEventData = ({
  eventType,
  data,
}: CartEvent<keyof typeof EVENTS>): AnalyticsEventData => ({
  eventCategory: 'Cart',
  ...EVENTS[eventType],
  ...data,
});

export async function handleDrawerEventData(isOpen: boolean, drawer: CartDrawer['type']) {
  if (drawer !== 'SHOW_PRICE_BREAKUP_DRAWER') return;
  const eventLabel = isOpen ? 'expand' : 'collapse';
  await pushGaEvent(getCartEventData({ eventType: 'SUBTOTAL_EVENT', data: { eventLabel } }));
}

const PROMO_CODE_EVENTS = {
  PROMO_SECTION_CLICK: { eventAction: 'promoclick', eventLabel: 'click' },
  PROMO_CODE_SELECTED: { eventAction: 'promochoose' },
  PROMO_CODE_REMOVED: { eventAction: 'promoremove' },
  APPLY_VOUCHER_OR_PROMO_CODE: { eventLabel: 'apply' },
  APPLY_VOUCHER_OR_PROMO_CODE_API_STATUS: {},
} as const;

export const handleCartPromocodeSectionEventData = ({
  eventType,
  data,
}: CartEvent<keyof typeof PROMO_CODE_EVENTS>) =>
  pushGaEvent(
    getCartEventData({ eventType: 'PROMOCODE_EVENT', data: { ...PROMO_CODE_EVENTS[eventType], ...data } }),
  );

const UNDO_LABELS = { UNDO_REMOVED_ITEM: 'remove', UNDO_ITEM_FROM_FAVOURITE_TO_BASKET: 'addtofav' } as const;

export const handleUndoItemStateEventData = (undo: UndoItem['requestType']) =>
  pushGaEvent(getCartEventData({ eventType: 'UNDO_EVENT', data: { eventLabel: UNDO_LABELS[undo] } }));

type RemovedEntry = Partial<
  Pick<CartItem, 'code' | 'colorVariantCode' | 'name' | 'offerPrice' | 'brand' | 'url' | 'color' | 'quantity'>
>;

export const handleRemoveItemFromCartEventData = ({ data: entry }: { data: RemovedEntry }) => {
  const { offerPrice: price = 0 } = entry;
  return removeFromCartGAEvent(
    {
      item_id: entry.code ?? entry.colorVariantCode ?? '',
      item_name: entry.name ?? '',
      price,
      item_brand: entry.brand ?? '',
      item_category: getCategoryInfoFromPDPUrl(entry.url).path,
      item_variant: entry.color ?? '',
      quantity: entry.quantity ?? 0,
    },
    price,
  );
};

export function handleAddFavouriteItemToCartEventData(
  product: NonNullable<FavouriteRailEntry['productData']>,
  chosen: Partial<FavouriteItemSelection>,
) {
  const price = product.price?.value ?? 0;
  const { segment, vertical } = getCategoryInfoFromPDPUrl(product.url);
  const productId = product.code || product.colorVariantCode || '';
  return addToCartClick(
    {
      // Reports are built on these members too, empty as they are.
      name: '',
      id: '',
      brand: '',
      variant: '',
      item_name: product.name ?? '',
      item_id: chosen.code || chosen.id || productId,
      price,
      item_brand: product.brand?.name ?? '',
      quantity: 1,
      dimension9: chosen.colorVariantCode || chosen.code || chosen.id || productId,
      dimension12: 'favourites',
      dimension13: segment,
      dimension14: vertical,
      dimension16: chosen.size || 'Not applicable',
      dimension17: (product.stock?.stockLevel ?? 0) > 0 ? 'In stock' : 'Out of stock',
      dimension18: product.color ?? '',
      dimension19: 'No Discount',
      item_variant: product.color ?? '',
    },
    price,
  );
}
