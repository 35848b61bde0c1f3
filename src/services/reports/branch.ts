/** Reports purchases to the deep-link service, which calculates how much shoppers have bought after opening a link. */

import { BUILD_CONCEPT } from '@/config/build';
import { getBranchKey } from '@/config/serviceKeys';
import { logEvent } from '@/platform/branch';
import { toList } from '@/services/records';
import { reportSafely } from '@/services/reports/reportEvent';

/**
 * The backend's amounts may be texts. Prices are converted with `Number`, so "499" becomes 499,
 * while a quantity is passed on as it is.
 */
type Amount = number | string;

interface Item {
  name: string;
  imageUrl?: string;
  quantity: Amount;
}
interface Product extends Item {
  productCode: string;
  currentPrice?: Amount;
  currencyType: string;
}
interface Order {
  orderId?: string;
  productsList: readonly (Item & { id: string; item_price?: Amount })[];
  currencyType: string;
  totalPrice?: Amount;
}

interface Events {
  AddedToCart: Product;
  AddedToWishlist: Product;
  Purchased: Order;
}

/**
 * The price must already be a number here, so callers convert it first. The `sku` also serves as
 * the identifier of the item.
 */
const toBranchItem = (
  { name, imageUrl = '', quantity }: Item,
  sku: string,
  price: number,
  currency: string,
) => ({
  canonicalIdentifier: sku,
  title: name,
  contentImageUrl: imageUrl,
  contentMetadata: { price, currency, quantity, sku },
});

/**
 * Takes the event's name first and returns the logger for the table below. A missing price is
 * reported as 0, both for the item and as revenue.
 */
const createProductReporter = (eventName: string) => (product: Product) => {
  const { productCode, currentPrice, currencyType: currency } = product;
  const price = Number(currentPrice ?? 0);
  const items = [toBranchItem(product, productCode, price, currency)];
  logEvent(eventName, { items, revenue: price, currency });
};

/**
 * The entries are optional because only one concept's build reports the wishlist. In other builds
 * the spread of `false` adds nothing, and `logBranchEvent` finds no logger for that name.
 */
const EVENT_LOGGERS: { readonly [Name in keyof Events]?: (record: Events[Name]) => void } = {
  AddedToCart: createProductReporter('ADD_TO_CART'),
  ...(BUILD_CONCEPT === 'nesterra' && { AddedToWishlist: createProductReporter('ADD_TO_WISHLIST') }),
  // An order without a product list is still reported, with no items.
  Purchased: ({ orderId = '', productsList, currencyType: currency, totalPrice }) =>
    logEvent('PURCHASE', {
      items: toList(productsList).map((item) =>
        toBranchItem(item, item.id, Number(item.item_price ?? 0), currency),
      ),
      revenue: Number(totalPrice ?? 0),
      currency,
      transactionId: orderId,
    }),
};

/** Reports an event if this build has a key for the deep-link service. */
export async function logBranchEvent<Name extends keyof Events>(name: Name, record: Events[Name]) {
  if (!getBranchKey(BUILD_CONCEPT)) return;
  // The logger runs inside the callback, so a record that can't be read fails within
  // `reportSafely` and not before it.
  await reportSafely('Error logging Branch event:', () => EVENT_LOGGERS[name]?.(record));
}
