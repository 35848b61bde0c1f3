/**
 * Handles the requests of the self-checkout in stores, where shoppers scan products and pay in the app. Signed-in
 * shoppers' requests go to the web shop's site, and guests' requests go to the backend's API.
 */
import { type Context, Hono } from 'hono';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import type { FoundItem } from '@/features/instore/api/cart';
import type { CarryBag } from '@/features/instore/state/basket';
import type { StoreDetailsResponse } from '@/features/instore/state/store';
import { getAllStores, KM_PER_DEGREE } from '../../../business/delivery';
import { getSuggestedVouchers } from '../../../business/vouchers';
import { findProduct } from '../../../catalogue';
import { getSizeCodeFromBarcode } from '../../../catalogue/barcodes';
import { carryBags } from '../../../catalogue/unlisted';
import { addCart } from '../../../sandboxData';
import { findShopByHost } from '../../../shops';
import { toSuggestedVoucherRecord } from '../carts/vouchers';
import { type CommerceEnv, sendProductError } from '../http';
import {
  addCarryBags,
  addItem,
  applyCoupon,
  removeCoupon,
  sendCart,
  sendItemCount,
  updateGuestQuantity,
  updateQuantity,
} from './cartChanges';
import { checkout, sendPaymentStatus, sendSecurityTagStatus } from './checkout';
import { identifyShopper, withGuestStoreCart, withOwnStoreCart } from './storeCart';

async function sendItemByBarcode(c: Context<CommerceEnv>) {
  const { itemID: barcode } = await c.req.json<{ itemID: string }>();
  const code = getSizeCodeFromBarcode(barcode);
  return code && findProduct(code)?.concept === c.var.concept
    ? c.json<FoundItem>({ code })
    : sendProductError(c, 'unknown');
}

const sendCarryBags = (c: Context<CommerceEnv>) =>
  c.json<{ carryBags: CarryBag[] }>({
    carryBags: carryBags
      .filter(({ concept }) => concept === c.var.concept)
      .map(({ code, sizes: [onlySize], special, price }) => ({
        code,
        size: onlySize?.size,
        dimension: special.dimensions,
        price,
      })),
  });

const selfCheckout = new Hono<CommerceEnv>()
  .use(identifyShopper)
  .post('/itemSearch', sendItemByBarcode)
  .get('/itemSearch/getCarryBags', sendCarryBags)
  .get('/cart', withOwnStoreCart(sendCart))
  .get('/cart/entry-count', withOwnStoreCart(sendItemCount))
  .post('/cart/addToCart', withOwnStoreCart(addItem))
  .post('/cart/addToCart/carryBags', withOwnStoreCart(addCarryBags))
  .post('/cart/updateQuantity', withOwnStoreCart(updateQuantity))
  .post('/promo/applyCoupon', withOwnStoreCart(applyCoupon))
  .delete('/promo/removeCoupon', withOwnStoreCart(removeCoupon))
  .route('/checkout', checkout);

const toStoreRecord = ({ code, name, city: [, cityName] }: ReturnType<typeof getAllStores>[number]) => ({
  storeCode: code,
  // Only the first store in each city has a self-checkout. The codes of these stores end with "-1".
  selfCheckoutEnabled: code.endsWith('-1'),
  streetName: name,
  town: cityName,
});

/** Returns the stores of the shop to whose site the request goes. */
const getShopStores = (c: Context) => {
  const shop = findShopByHost(new URL(c.req.url).host);
  return shop ? getAllStores(shop.concept) : [];
};

interface Position {
  latitude: number;
  longitude: number;
}

/**
 * Estimates the distance between two positions. Ignores the curvature of the earth, which is accurate enough for nearby
 * stores.
 */
const getDistanceKm = (from: Position, to: Position) =>
  Math.hypot(from.latitude - to.latitude, from.longitude - to.longitude) * KM_PER_DEGREE;

export const storeRoutes = new Hono()
  .get('/in/en/getStore/byLatLong', (c) => {
    const { latitude, longitude, maxRadius } = c.req.query();
    const position = { latitude: Number(latitude), longitude: Number(longitude) };
    const nearbyStores = getShopStores(c).filter(
      (store) => getDistanceKm(store, position) <= Number(maxRadius),
    );
    return c.json<StoreDetailsResponse>({ storeList: nearbyStores.map(toStoreRecord) });
  })
  .get('/in/en/getStore/:store', (c) => {
    const stores = getShopStores(c).filter(({ code }) => code === c.req.param('store'));
    return c.json<StoreDetailsResponse>({ storeList: stores.map(toStoreRecord) });
  })
  .route('/in/en/store/:store/selfCheckout', selfCheckout)
  .get('/in/en/orders/payment-status/:code', sendPaymentStatus)
  .get('/in/en/storeCheckout/detagging/order/fetchOrder', identifyShopper, sendSecurityTagStatus);

export const guestStoreCarts = new Hono<CommerceEnv>()
  .post('/cart', (c) => {
    const { guid, code } = addCart(c.var.concept, undefined, c.req.param('store'));
    return c.json({ guid, code });
  })
  .get('/cart/anonymous/:guid', withGuestStoreCart(sendCart))
  .get('/cart/anonymous/:guid/entry-count', withGuestStoreCart(sendItemCount))
  .post('/cart/anonymous/:guid/addToCart', withGuestStoreCart(addItem))
  .post('/cart/anonymous/:guid/updateQuantity/:entry', withGuestStoreCart(updateGuestQuantity))
  .post('/cart/anonymous/:guid/applyCoupon', withGuestStoreCart(applyCoupon))
  .delete('/cart/anonymous/:guid/removeCoupon', withGuestStoreCart(removeCoupon))
  .post('/promo/getActivePromotion', (c) => {
    const vouchers = getSuggestedVouchers(c.var.concept, c.var.shopper).filter(
      ({ kind }) => kind === 'promo',
    );
    return c.json<CartResponse>({
      potentialOrderPromotions: vouchers.map((voucher) => toSuggestedVoucherRecord(voucher)),
    });
  });
