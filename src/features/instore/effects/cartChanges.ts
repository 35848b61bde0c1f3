/** Removes items from the basket in a store, moves them to the online basket, and changes the basket's coupon. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { GUEST_USER } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import type { RequestActionTypes } from '@/config/createActionTypes';
import { addInstoreItemToOnlineBasket } from '@/features/basket/effects/addToBasket';
import { runStepsWithRetry, withCartLock } from '@/features/basket/effects/cartChanges';
import { flattenCombos } from '@/features/basket/effects/itemSteps';
import type { AddToBasketPayload } from '@/features/basket/state/addToBasket';
import type { CartItem } from '@/features/basket/state/cartItems';
import type { FormattedCart } from '@/features/basket/state/formattedCart';
import { getEntryQuantity } from '@/features/basket/state/quantities';
import { logFailure } from '@/platform/log';
import { toApiFailure } from '@/services/http';
import { readUserStatus } from '@/services/session/userStatus';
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
import {
  changeInstoreCart,
  getInstoreCart,
  loadInstoreCart,
  runUnlessBasketBusy,
  showBasketNotification,
} from './cart';

/** Handles an action that changes an item from its drawer. Shows whether the change succeeded, and closes the drawer. */
const watchItemChange = (
  actionType: string,
  changeItem: (item: CartItem) => SagaGenerator<void>,
  successMessage: string,
  errorMessage: string,
) =>
  watch(actionType, 'every', ({ payload: item }: StartAction<CartItem>) =>
    runUnlessBasketBusy(function* changeAndShowResult() {
      try {
        yield* changeItem(item);
        yield* showBasketNotification('success', successMessage);
      } catch (error) {
        logFailure(`${actionType}:`, error);
        yield* showBasketNotification('error', errorMessage);
      }
      yield* put(hideInstoreCartDrawer());
    }),
  );

function* removeItemFromCart(item: CartItem): SagaGenerator<void> {
  // If the response to an earlier change was lost, the page shows an old cart, and the item's entry number may belong to
  // another item by now. So load the cart first.
  yield* loadInstoreCart();
  const { entries = [], totalUnitCount: previousCount = 0 } = yield* select(getInstoreCart);
  const currentItem = flattenCombos(entries).find(({ key }) => key === item.key);
  const isAlreadyRemoved = !currentItem;
  if (isAlreadyRemoved) return;
  const { entryNumber } = currentItem;
  if (entryNumber === null) throw new Error('The item has no entry number');
  // If a combo contains the same product, its units belong to the same cart entry and must stay in the cart.
  const remainingQuantity = getEntryQuantity(entries, currentItem, 0);
  // Called if the response is lost, with the cart that is then loaded again.
  const wasItemRemoved = ({ totalUnitCount = 0 }) => totalUnitCount < previousCount;
  const change = { entryNumber, quantity: remainingQuantity };
  yield* changeInstoreCart(instoreBasketUpdateQuantityApi, change, wasItemRemoved);
}

export const watchInstoreBasketRemoveItem = watchItemChange(
  INSTORE_BASKET_REMOVE_ITEM.START,
  (item) => withCartLock(() => removeItemFromCart(item)),
  INSTORE_REMOVE_ITEM_FROM_BASKET_SUCCESS,
  INSTORE_REMOVE_ITEM_FROM_BASKET_ERROR,
);

function* moveItemToOnlineBasket(item: CartItem): SagaGenerator<void> {
  const status = yield* call(readUserStatus);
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
  yield* withCartLock(() => addInstoreItemToOnlineBasket(request));
  // Retries the removal if it fails. Otherwise the shopper would tap again, and add the item to the online basket twice.
  yield* withCartLock(() => runStepsWithRetry([() => removeItemFromCart(item)]));
}

export const watchInstoreMoveToOnlineBasket = watchItemChange(
  INSTORE_MOVE_TO_ONLINE_BASKET.START,
  moveItemToOnlineBasket,
  INSTORE_ADD_ITEM_TO_ONLINE_BASKET_SUCCESS,
  INSTORE_ADD_ITEM_TO_ONLINE_BASKET_ERROR,
);

function isCouponApplied({ otherAppliedVouchersAndPromotion = [] }: Partial<FormattedCart>, code: string) {
  return otherAppliedVouchersAndPromotion.some(({ voucherCode }) => voucherCode.toLowerCase() === code);
}

/** Handles an action that applies or removes a coupon. */
const watchCouponChange = (
  change: 'apply' | 'remove',
  actionTypes: RequestActionTypes,
  sendChange: typeof applyCouponCodeApi,
) =>
  watch(actionTypes.START, 'every', function* changeCoupon({ payload }: StartAction<Coupon>) {
    const couponCode = payload.couponCode.trim().toLowerCase();
    // Called if the response is lost, with the cart that is then loaded again.
    const wasChangeMade = (cart: Partial<FormattedCart>) => {
      const isApplied = isCouponApplied(cart, couponCode);
      return change === 'apply' ? isApplied : !isApplied;
    };
    try {
      yield* withCartLock(() => changeInstoreCart(sendChange, payload, wasChangeMade));
      yield* put({ type: actionTypes.FULFILLED, payload: {} });
    } catch (error) {
      yield* put({ type: actionTypes.REJECTED, payload: toApiFailure(error) });
    }
  });

export const watchApplyCouponCode = watchCouponChange('apply', APPLY_COUPON_CODE, applyCouponCodeApi);
export const watchRemoveCouponCode = watchCouponChange('remove', REMOVE_COUPON_CODE, removeCouponCodeApi);

export const watchGetPotentialPromotion = watch(
  GET_POTENTIAL_PROMOTION.START,
  'every',
  createRequestWorker(GET_POTENTIAL_PROMOTION, getPotentialPromotionApi),
);
