/** Reports what the shopper does with the items of the basket. */
import { BUILD_CONCEPT } from '@/config/build';
import { formatStockStatus } from '@/features/product/screens/productReports';
import { reportCustomEvent } from '@/services/reports';
import { getCartEventData, reportRemovedItem } from '@/services/reports/cartEventData';
import { logMoengageEvent } from '@/services/reports/marketing';
import type { CartItem } from '../state/cartItems';

export const reportBasketEvent = (
  eventType: Parameters<typeof getCartEventData>[0]['eventType'],
  eventLabel: string,
) => void reportCustomEvent(getCartEventData({ eventType, data: { eventLabel } }));

export function reportRemoval(item: CartItem) {
  const { mrp, offerPrice, quantity, name, size, color, url, brand, threshold } = item;
  const [category] = item.categories;
  reportBasketEvent('PROMO_POPUP_EVENT', 'remove');
  void reportRemovedItem({ data: item });
  logMoengageEvent('EVENT_REMOVE_FROM_CART', {
    mo_date: new Date().toISOString().slice(0, 10),
    mo_prod_id: item.colorVariantCode || item.code,
    mo_price: mrp,
    mo_currency: 'INR',
    mo_prod_name: name,
    mo_quantity: quantity,
    image: item.images.carousel ?? '',
    'Stock status': formatStockStatus({ stock: { stockLevel: item.stockLevel }, threshold }),
    'Price status': offerPrice < mrp ? `Original price ${mrp} / Discounted price ${offerPrice}` : '',
    Size: size,
    color,
    URL: url,
    'brand/concept': `${brand}/${BUILD_CONCEPT}`,
    ...(category && { category_name: category.name ?? '', mo_category_type: category.code ?? '' }),
  });
}

/** Names under which the web shop uses this code. */
export { reportBasketEvent as handleCartGAEvents };
