/** What a shopper takes out of their basket in a store, and the coupons on it. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import type { RequestGroup } from '@/config/actionGroup';
import { GUEST_USER } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { moveToBasket } from '@/features/basket/effects/addToBasket';
import { runStepsWithRetry, withCartLock } from '@/features/basket/effects/cartChanges';
import { itemsIn } from '@/features/basket/effects/rows';
import type { AddToBasketPayload } from '@/features/basket/state/addToBasket';
import type { CartItem } from '@/features/basket/state/cartItems';
import { getTotalItemQuantitiesForUpdate } from '@/features/basket/state/quantities';
import { logFailure } from '@/platform/log';
import { toApiFailure } from '@/services/http';
import { getUserStatusDetails } from '@/services/session/userStatus';
import { createRequestWorker, type StartAction, watch } from '@/services/workers';
import {
  applyCouponCodeApi,
  getPotentialPromotionApi,
  instoreBasketUpdateQuantityApi,
  removeCouponCodeApi,
} from '../api/cart';
import {
  APPLY_COUPON_CODE,
  GET_POTENTIAL_PROMOTION,
  INSTORE_BASKET_REMOVE_ITEM,
  INSTORE_MOVE_TO_ONLINE_BASKET,
  REMOVE_COUPON_CODE,
} from '../state/actionTypes';
import { hideInstoreCartDrawer } from '../state/basket';
import {
  INSTORE_ADD_ITEM_TO_ONLINE_BASKET_ERROR,
  INSTORE_ADD_ITEM_TO_ONLINE_BASKET_SUCCESS,
  INSTORE_REMOVE_ITEM_FROM_BASKET_ERROR,
  INSTORE_REMOVE_ITEM_FROM_BASKET_SUCCESS,
} from '../state/messages';
import type { Coupon } from '../state/requests';
import { changeInstoreCart, getInstoreCart, loadInstoreCart, notify, runUnlessBusy } from './cart';

/** Starts from the item's drawer, and ends it with a word. */
const watchItemChange = (
  type: string,
  change: (item: CartItem) => SagaGenerator<void>,
  done: string,
  failed: string,
) =>
  watch(type, 'every', ({ payload: item }: StartAction<CartItem>) =>
    runUnlessBusy(function* changeItem() {
      try {
        yield* change(item);
        yield* notify('success', done);
      } catch (error) {
        logFailure(`${type}:`, error);
        yield* notify('error', failed);
      }
      yield* put(hideInstoreCartDrawer());
    }),
  );

function* removeItemFromCart(item: CartItem): SagaGenerator<void> {
  // The rows on the page may be old: after a lost answer, its number can be another item's by now.
  yield* loadInstoreCart();
  const { entries = [], totalUnitCount: before = 0 } = yield* select(getInstoreCart);
  const row = itemsIn(entries).find(({ key }) => key === item.key);
  if (!row) return;
  const { entryNumber } = row;
  if (entryNumber === null) throw new Error('The services have no such row');
  const quantity = getTotalItemQuantitiesForUpdate(entries, row, 0);
  yield* changeInstoreCart(
    instoreBasketUpdateQuantityApi,
    { entryNumber, quantity },
    ({ totalUnitCount = 0 }) => totalUnitCount < before,
  );
}

export const watchInstoreBasketRemoveItem = watchItemChange(
  INSTORE_BASKET_REMOVE_ITEM.START,
  (item) => withCartLock(() => removeItemFromCart(item)),
  INSTORE_REMOVE_ITEM_FROM_BASKET_SUCCESS,
  INSTORE_REMOVE_ITEM_FROM_BASKET_ERROR,
);

function* moveItemToOnlineBasket(item: CartItem): SagaGenerator<void> {
  const status = yield* call(getUserStatusDetails);
  const { country, lang } = runtimePageProps;
  const { code, colorVariantCode, name, quantity, offerPrice, images } = item;
  const request: AddToBasketPayload = {
    country,
    lang,
    concept: BUILD_CONCEPT,
    user: status.userType === GUEST_USER ? status.userAnonymous : status.userEmail,
    name,
    id: colorVariantCode || code,
    code,
    qty: quantity || 1,
    from: 'cartPage',
    colorVariantCode,
    currentPrice: offerPrice,
    productCode: item.baseProduct,
    imageUrl: images.product,
  };
  yield* withCartLock(() => moveToBasket(request));
  // It is there by now: whoever had to tap again would have it there twice.
  yield* withCartLock(() => runStepsWithRetry([() => removeItemFromCart(item)]));
}

export const watchInstoreMoveToOnlineBasket = watchItemChange(
  INSTORE_MOVE_TO_ONLINE_BASKET.START,
  moveItemToOnlineBasket,
  INSTORE_ADD_ITEM_TO_ONLINE_BASKET_SUCCESS,
  INSTORE_ADD_ITEM_TO_ONLINE_BASKET_ERROR,
);

/** `isWanted`: whether the cart shall have the coupon afterwards. */
const watchCouponChange = (group: RequestGroup, ask: typeof applyCouponCodeApi, isWanted: boolean) =>
  watch(group.START, 'every', function* changeCoupon({ payload }: StartAction<Coupon>) {
    const isMeant = ({ voucherCode }: { voucherCode: string }) =>
      voucherCode.toLowerCase() === payload.couponCode.trim().toLowerCase();
    try {
      yield* withCartLock(() =>
        changeInstoreCart(
          ask,
          payload,
          ({ otherAppliedVouchersAndPromotion: applied = [] }) => applied.some(isMeant) === isWanted,
        ),
      );
      yield* put({ type: group.FULFILLED, payload: {} });
    } catch (error) {
      yield* put({ type: group.REJECTED, payload: toApiFailure(error) });
    }
  });

export const watchApplyCouponCode = watchCouponChange(APPLY_COUPON_CODE, applyCouponCodeApi, true);
export const watchRemoveCouponCode = watchCouponChange(REMOVE_COUPON_CODE, removeCouponCodeApi, false);

export const watchGetPotentialPromotion = watch(
  GET_POTENTIAL_PROMOTION.START,
  'every',
  createRequestWorker(GET_POTENTIAL_PROMOTION, getPotentialPromotionApi),
);
