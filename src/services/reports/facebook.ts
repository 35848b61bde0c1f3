/** Reports to the social network which products the shopper sees, adds and buys. */

import { BUILD_CONCEPT } from '@/config/build';
import { getFacebookAppId } from '@/config/serviceKeys';
import { logEvent, logPurchase } from '@/platform/facebook';
import { reportSafely } from '@/services/reports/reportEvent';

/**
 * Events may carry sums as text. The loggers pass `Number(...)` as the event's value but leave the
 * text in the JSON as it came: "499.50" is reported as 499.5, beside an `item_price` of "499.50".
 */
type Amount = number | string;

interface Product {
  colorVariantCode?: string;
  currencyType: string;
  currentPrice?: Amount;
}

/**
 * The lines go into the JSON unchanged, so callers must already have turned `quantity` and
 * `item_price` into texts.
 */
interface Cart {
  productsList: readonly { id: string; quantity: string; item_price: string }[];
  numItems: number;
  totalPrice?: Amount;
}

interface Events {
  ViewedContentPDP: Product;
  SearchedString: { searchString: string; success: 0 | 1 };
  AddedToWishlist: Product;
  AddedToCart: Product & { quantity: Amount };
  InitiatedCheckout: Cart;
  Purchased: Cart;
}

/**
 * Used for views and favourites. The basket event doesn't use it, because its parameters have
 * other keys and hold the product as a JSON list.
 */
const toFacebookContent = ({ colorVariantCode, currencyType }: Product) => ({
  fb_content_type: 'product',
  fb_content_id: colorVariantCode,
  fb_currency: currencyType,
});

/**
 * The mapped type requires one logger for each member of `Events`, so a new event without a logger
 * doesn't compile.
 */
const EVENT_LOGGERS: { readonly [Name in keyof Events]: (record: Events[Name]) => void } = {
  ViewedContentPDP: (product) =>
    logEvent('fb_mobile_content_view', toFacebookContent(product), Number(product.currentPrice ?? 0)),
  SearchedString: ({ searchString, success }) =>
    logEvent('fb_mobile_search', { fb_search_string: searchString, fb_success: success }),
  AddedToWishlist: (product) =>
    logEvent('fb_mobile_add_to_wishlist', toFacebookContent(product), Number(product.currentPrice ?? 0)),
  // A missing price counts as 0 both in the JSON and in the event's value.
  AddedToCart: ({ colorVariantCode: id, quantity, currencyType, currentPrice = 0 }) =>
    logEvent(
      'fb_mobile_add_to_cart',
      {
        content: JSON.stringify([{ id, quantity, item_price: currentPrice }]),
        contentType: 'product',
        currency: currencyType,
      },
      Number(currentPrice),
    ),
  InitiatedCheckout: ({ productsList, numItems, totalPrice = 0 }) =>
    logEvent(
      'fb_mobile_initiated_checkout',
      {
        num_items: numItems,
        payment_info_available: 0,
        currency: 'INR',
        content: JSON.stringify(productsList),
      },
      Number(totalPrice),
    ),
  // Amount and currency are separate arguments here, and the currency is repeated among the
  // parameters.
  Purchased: ({ productsList, numItems, totalPrice = 0 }) =>
    logPurchase(Number(totalPrice), 'INR', {
      _num_items: numItems,
      _content_type: 'product',
      _currency: 'INR',
      _content: JSON.stringify(productsList),
    }),
};

/** Reports an event if this build has an app id for the social network. */
export async function logFacebookEvent<Name extends keyof Events>(name: Name, record: Events[Name]) {
  // Without an app id the call resolves quietly and nothing is logged.
  if (!getFacebookAppId(BUILD_CONCEPT)) return;
  await reportSafely('Error in logging Facebook event :::: ', () => EVENT_LOGGERS[name](record));
}
