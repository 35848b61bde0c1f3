/** After an order the next basket starts with a cart of its own. */
import { call, put } from 'typed-redux-saga';
import { removeItem } from '@/services/storage';
import { watch } from '@/services/workers';
import { RESET_CHECKOUT_PAGE_STATE } from '../state/actionTypes';
import { AFTER_ORDER_RESETS } from '../state/resets';

export const watchResetCheckoutPageState = watch(
  RESET_CHECKOUT_PAGE_STATE,
  'latest',
  function* handleResetCheckoutPageState() {
    yield* call(removeItem, '_kvnub');
    for (const reset of AFTER_ORDER_RESETS) yield* put(reset);
  },
);
