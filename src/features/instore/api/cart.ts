/** Requests about the shopper's cart in a store. */
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { getCartPromotionsFromResponse } from '@/features/basket/state/cartVouchers';
import type { CartInfo, CartSummary } from '@/features/basket/state/headerCart';
import { JSON_HEADERS } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { CarryBag } from '../state/basket';
import type { CarryBagSelection, Coupon } from '../state/requests';
import {
  ANY_SUCCESS_STATUS,
  requestStoreCart,
  requestStoreViaBackend,
  requestStoreViaWebShop,
  STORE_APP_ID,
} from './storeRequests';

export const instoreGetCartApi = (_query: object, shopper: Shopper) =>
  requestStoreCart<CartResponse>(
    shopper,
    { path: ['cart'], headers: JSON_HEADERS },
    { path: [], headers: JSON_HEADERS },
  );

/** Returns an empty summary without a request if a guest hasn't scanned anything yet, because they have no cart. */
export const fetchInstoreCartSummary = async (_query: object, shopper: Shopper): Promise<CartSummary> =>
  shopper.user === 'anonymous' && !shopper.status._kvnubInstore
    ? {}
    : requestStoreCart(shopper, { path: ['cart', 'entry-count'] }, { path: ['entry-count'] });

export const createGuestCartApi = (_query: object, shopper: Shopper) =>
  requestStoreViaBackend<CartInfo>(shopper, {
    method: 'POST',
    path: ['cart'],
    form: { appId: STORE_APP_ID },
  });

/** The product that a barcode in the store belongs to. */
export interface FoundItem {
  code?: string;
}

export const instoreItemSearchApi = ({ barcode }: { barcode: string }, shopper: Shopper) =>
  requestStoreViaWebShop<FoundItem>(shopper, {
    method: 'POST',
    path: ['itemSearch'],
    json: { itemID: barcode },
  });

export function instoreAddToBasketApi({ productCode }: { productCode: string }, shopper: Shopper) {
  const options = { method: 'POST', json: { itemID: productCode } } as const;
  return requestStoreCart<CartInfo>(
    shopper,
    { ...options, path: ['cart', 'addToCart'] },
    { ...options, path: ['addToCart'] },
  );
}

interface QuantityChange {
  entryNumber: number;
  /** New quantity of the item. 0 removes it. */
  quantity: number;
}

export const instoreBasketUpdateQuantityApi = ({ entryNumber, quantity }: QuantityChange, shopper: Shopper) =>
  requestStoreCart<CartResponse>(
    shopper,
    { method: 'POST', path: ['cart', 'updateQuantity'], json: { entryNumber, quantity } },
    { method: 'POST', path: ['updateQuantity', entryNumber], query: { quantity }, headers: JSON_HEADERS },
  );

export const fetchCarryBags = (_query: object, shopper: Shopper) =>
  requestStoreViaWebShop<{ carryBags?: CarryBag[] }>(shopper, {
    path: ['itemSearch', 'getCarryBags'],
    expectedStatus: ANY_SUCCESS_STATUS,
  });

export const instoreAddCarryBagToBasketApi = ({ items }: CarryBagSelection, shopper: Shopper) =>
  requestStoreViaWebShop<{ success?: boolean }>(shopper, {
    method: 'POST',
    path: ['cart', 'addToCart', 'carryBags'],
    json: { items },
  });

/** Creates a request function for a coupon: `POST` applies it to the cart, `DELETE` removes it. */
const createCouponApi =
  (method: 'POST' | 'DELETE', resource: string) =>
  ({ couponCode }: Coupon, shopper: Shopper) => {
    const options = { method, query: { couponCode }, headers: JSON_HEADERS };
    return requestStoreCart<CartResponse>(
      shopper,
      { ...options, path: ['promo', resource] },
      { ...options, path: [resource] },
    );
  };
export const applyCouponCodeApi = createCouponApi('POST', 'applyCoupon');
export const removeCouponCodeApi = createCouponApi('DELETE', 'removeCoupon');

/** Fetches the store's current offers, which are the same for all shoppers. */
export const getPotentialPromotionApi = async (_query: object, shopper: Shopper) =>
  getCartPromotionsFromResponse(
    await requestStoreViaBackend<CartResponse>(shopper, {
      method: 'POST',
      path: ['promo', 'getActivePromotion'],
      query: { fields: 'FULL' },
      headers: JSON_HEADERS,
    }),
  );

/** Names under which the web shop uses this code. */
export { fetchCarryBags as extraCarryBagApi, fetchInstoreCartSummary as instoreEntryCountApi };
