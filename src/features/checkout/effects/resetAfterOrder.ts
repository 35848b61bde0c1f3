/** Clears the cart and the checkout after an order, so that the shopper's next basket starts with a new cart. */
import { call, put } from 'typed-redux-saga';
import { removeStoredValue } from '@/services/storage';
import { watch } from '@/services/workers';
import { RESET_CHECKOUT_PAGE_STATE } from '../state/actionTypes';
import { AFTER_ORDER_RESETS } from '../state/resets';

export const watchResetCheckoutPageState = watch(
  RESET_CHECKOUT_PAGE_STATE,
  'latest',
  function* handleResetCheckoutPageState() {
    yield* call(removeStoredValue, '_kvnub');
    for (const reset of AFTER_ORDER_RESETS) yield* put(reset);
  },
);
