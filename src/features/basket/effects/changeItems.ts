/** Removes an item from the basket, restores a removed item, or changes the quantity of an item. */
import { put } from 'typed-redux-saga';
import {
  ADD_TO_CART_API_METHOD_NAME,
  CART_PINCODE_DETAILS_API_ERROR_MESSAGE,
  GET_CART_DETAILS_API_METHOD_NAME,
  PINCODE_DETAILS_API_METHOD_NAME,
  REMOVE_ITEM_FROM_CART_METHOD_NAME,
} from '@/config/appConstants';
import { userSegmentsRequest } from '@/features/location/state/userSegments';
import { type StartAction, watch } from '@/services/workers';
import {
  BASKET_ADD_REMOVED_ITEM_TO_BASKET,
  REMOVE_ITEM_FROM_BASKET,
  UPDATE_BASKET_ITEM_QTY,
} from '../state/actionTypes';
import type { CartItem } from '../state/cartItems';
import {
  BASKET_ADD_REMOVED_ITEM_TO_BASKET_SUCCESS,
  BASKET_FETCH_CART_DETAIL_ERROR_POST_ADD_ITEM_TO_BASKET,
  getAddToBasketErrorMessage,
  REMOVE_ITEM_FROM_BASKET_ERROR,
  REMOVE_ITEM_FROM_BASKET_SUCCESS,
  SOMETHING_WENT_WRONG_TRY_LATER,
  UPDATE_BASKET_ITEM_QTY_ERROR,
  UPDATE_BASKET_ITEM_QTY_METHOD_NAME,
  UPDATE_CART_DETAILS_ERROR_POST_REMOVE_ITEM_API_SUCCESS,
  UPDATE_CART_DETAILS_ERROR_POST_UPDATE_ITEM_QTY_API_SUCCESS,
} from '../state/messages';
import { basketAddItemToUndoState, basketResetUndoState, hideCartDrawer, type UndoItem } from '../state/page';
import type { QuantityChange } from '../state/requests';
import { tryToChangeBasket } from './cartChanges';
import { createAddItemStep, createSetQuantityStep, createUndoItem } from './itemSteps';
import { REFRESH_STEPS } from './refreshCart';

const DELIVERY_ERROR_MESSAGE = { [PINCODE_DETAILS_API_METHOD_NAME]: CART_PINCODE_DETAILS_API_ERROR_MESSAGE };

export const watchRemoveItemRequest = watch(
  REMOVE_ITEM_FROM_BASKET,
  'every',
  function* handleRemoveItemRequest({ payload: item }: StartAction<CartItem>) {
    const isRemoved = yield* tryToChangeBasket({
      steps: [createSetQuantityStep(item, 0), ...REFRESH_STEPS],
      apiName: REMOVE_ITEM_FROM_CART_METHOD_NAME,
      successMessage: REMOVE_ITEM_FROM_BASKET_SUCCESS,
      errorMessages: {
        ...DELIVERY_ERROR_MESSAGE,
        [GET_CART_DETAILS_API_METHOD_NAME]: UPDATE_CART_DETAILS_ERROR_POST_REMOVE_ITEM_API_SUCCESS,
        other: REMOVE_ITEM_FROM_BASKET_ERROR,
      },
    });
    yield* put(hideCartDrawer());
    if (!isRemoved) return;
    yield* put(
      basketAddItemToUndoState({ requestType: 'UNDO_REMOVED_ITEM', ...(yield* createUndoItem(item)) }),
    );
    // If the item was a membership, the shopper loses the prices for members, which depend on their segments.
    yield* put(userSegmentsRequest({}));
  },
);

export const watchRestoreRemovedItem = watch(
  BASKET_ADD_REMOVED_ITEM_TO_BASKET,
  'every',
  function* handleAddRemoveItemToBasketRequest({ payload: item }: StartAction<UndoItem>) {
    const { code, colorVariantCode, quantity } = item;
    const isAdded = yield* tryToChangeBasket({
      steps: [createAddItemStep({ id: colorVariantCode || code, code, qty: quantity }), ...REFRESH_STEPS],
      apiName: ADD_TO_CART_API_METHOD_NAME,
      successMessage: BASKET_ADD_REMOVED_ITEM_TO_BASKET_SUCCESS,
      errorMessages: {
        ...DELIVERY_ERROR_MESSAGE,
        [ADD_TO_CART_API_METHOD_NAME]: getAddToBasketErrorMessage,
        [GET_CART_DETAILS_API_METHOD_NAME]: BASKET_FETCH_CART_DETAIL_ERROR_POST_ADD_ITEM_TO_BASKET,
        other: SOMETHING_WENT_WRONG_TRY_LATER,
      },
    });
    if (!isAdded) return;
    yield* put(basketResetUndoState());
    // If the item is a membership, the shopper gets the prices for members again, which depend on their segments.
    yield* put(userSegmentsRequest({}));
  },
);

export const watchUpdateItemQtyRequest = watch(
  UPDATE_BASKET_ITEM_QTY,
  'every',
  function* handleUpdateItemQtyRequest({ payload }: StartAction<QuantityChange>) {
    yield* tryToChangeBasket({
      steps: [createSetQuantityStep(payload.item, payload.newQuantity), ...REFRESH_STEPS],
      apiName: UPDATE_BASKET_ITEM_QTY_METHOD_NAME,
      errorMessages: {
        ...DELIVERY_ERROR_MESSAGE,
        [GET_CART_DETAILS_API_METHOD_NAME]: UPDATE_CART_DETAILS_ERROR_POST_UPDATE_ITEM_QTY_API_SUCCESS,
        other: UPDATE_BASKET_ITEM_QTY_ERROR,
      },
    });
  },
);

/** Names under which the web shop uses this code. */
export { watchRestoreRemovedItem as watchAddRemoveItemToBasketRequest };
