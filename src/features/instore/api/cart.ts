/** The shopper's cart in a store. */
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { getCartPromotionsFromResponse } from '@/features/basket/state/cartVouchers';
import type { CartInfo, CartSummary } from '@/features/basket/state/headerCart';
import { JSON_HEADERS } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { CarryBag } from '../state/basket';
import type { CarryBagSelection, Coupon } from '../state/requests';
import { ownStoreRequest, requestStoreApi, requestStoreCart, STORE_APP_ID } from './request';

export const instoreGetCartApi = (_query: object, shopper: Shopper) =>
  requestStoreCart<CartAnswer>(
    shopper,
    { path: ['cart'], headers: JSON_HEADERS },
    { path: [], headers: JSON_HEADERS },
  );

/** A guest has no cart before they scan something. */
export const instoreEntryCountApi = async (_query: object, shopper: Shopper): Promise<CartSummary> =>
  shopper.user === 'anonymous' && !shopper.status._kvnubInstore
    ? {}
    : requestStoreCart(shopper, { path: ['cart', 'entry-count'] }, { path: ['entry-count'] });

export const createGuestCartApi = (_query: object, shopper: Shopper) =>
  requestStoreApi<CartInfo>(shopper, { method: 'POST', path: ['cart'], form: { appId: STORE_APP_ID } });

/** What hangs on a tag. */
export interface InstoreItem {
  code?: string;
}

export const instoreItemSearchApi = ({ barcode }: { barcode: string }, shopper: Shopper) =>
  ownStoreRequest<InstoreItem>(shopper, { method: 'POST', path: ['itemSearch'], json: { itemID: barcode } });

export function instoreAddToBasketApi({ productCode }: { productCode: string }, shopper: Shopper) {
  const call = { method: 'POST', json: { itemID: productCode } } as const;
  return requestStoreCart<CartInfo>(
    shopper,
    { ...call, path: ['cart', 'addToCart'] },
    { ...call, path: ['addToCart'] },
  );
}

interface QuantityChange {
  entryNumber: number;
  /** 0 takes it out. */
  quantity: number;
}

export const instoreBasketUpdateQuantityApi = ({ entryNumber, quantity }: QuantityChange, shopper: Shopper) =>
  requestStoreCart<CartAnswer>(
    shopper,
    { method: 'POST', path: ['cart', 'updateQuantity'], json: { entryNumber, quantity } },
    { method: 'POST', path: ['updateQuantity', entryNumber], query: { quantity }, headers: JSON_HEADERS },
  );

export const extraCarryBagApi = (_query: object, shopper: Shopper) =>
  ownStoreRequest<{ carryBags?: CarryBag[] }>(shopper, {
    path: ['itemSearch', 'getCarryBags'],
    onlyStatus: undefined,
  });

export const instoreAddCarryBagToBasketApi = ({ items }: CarryBagSelection, shopper: Shopper) =>
  ownStoreRequest<{ success?: boolean }>(shopper, {
    method: 'POST',
    path: ['cart', 'addToCart', 'carryBags'],
    json: { items },
  });

const createCouponApi =
  (method: 'POST' | 'DELETE', resource: string) =>
  ({ couponCode }: Coupon, shopper: Shopper) => {
    const call = { method, query: { couponCode }, headers: JSON_HEADERS };
    return requestStoreCart<CartAnswer>(
      shopper,
      { ...call, path: ['promo', resource] },
      { ...call, path: [resource] },
    );
  };
export const applyCouponCodeApi = createCouponApi('POST', 'applyCoupon');
export const removeCouponCodeApi = createCouponApi('DELETE', 'removeCoupon');

/** What the store offers to anyone. */
export const getPotentialPromotionApi = async (_query: object, shopper: Shopper) =>
  getCartPromotionsFromResponse(
    await requestStoreApi<CartAnswer>(shopper, {
      method: 'POST',
      path: ['promo', 'getActivePromotion'],
      query: { fields: 'FULL' },
      headers: JSON_HEADERS,
    }),
  );
