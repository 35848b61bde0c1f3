/** Handles what the shopper selects on the payment page in a store: a payment method, and reward points. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { watchInCheckout } from '@/features/checkout/effects/checkoutErrors';
import { requireLogin } from '@/features/checkout/effects/loginCheck';
import { getCheckoutCart } from '@/features/checkout/state/cart';
import { refreshPaymentMethod } from '@/features/payment/effects/changePaymentMethod';
import { pointsChange, requestDeductionChange } from '@/features/payment/effects/deductions';
import { storeCartResponse } from '@/features/payment/effects/storeCartResponse';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import {
  setMustClearPointsForm,
  updatePaymentDetailsStateAction,
} from '@/features/payment/state/paymentDetails';
import { getPaymentSelection } from '@/features/payment/state/paymentMethods';
import { getPaymentDetails } from '@/features/payment/state/selectors';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { withLoadingOverlay } from '@/services/withCleanup';
import { sendInstorePointsRedemption } from '../api/payment';
import { UPDATE_KVZ_POINTS, WATCH_CHANGE_INSTORE_PAYMENT_MODE_REQUEST } from '../state/actionTypes';
import type { applyInstoreRewardPoints, selectInstorePaymentMethod } from '../state/paymentRequests';
import { setInstoreCart } from './cart';
import { withErrorNotice } from './paymentNotices';

const { PAYMENT_MODE_CHANGE_SAGA, KVZ_SAGA } = QUICK_CHECKOUT_ERRORS.PAYMENT;

type PaymentMethodChange = ReturnType<typeof selectInstorePaymentMethod>['payload'];

/** Selects another payment method. This needs no request, because the total in a store is the same for all of them. */
export const watchInstorePaymentMethod = watchInCheckout(
  WATCH_CHANGE_INSTORE_PAYMENT_MODE_REQUEST,
  PAYMENT_MODE_CHANGE_SAGA.SYSTEM.CONFIGURATION_ERROR,
  function* selectPaymentMethod({ userSelectedPaymentMethod }: PaymentMethodChange) {
    yield* requireLogin();
    const details = yield* select(getPaymentDetails);
    const config = yield* select(getQuickCheckoutReactConfigData);
    yield* put(
      updatePaymentDetailsStateAction(getPaymentSelection(userSelectedPaymentMethod, details, config)),
    );
  },
);

type PointsPayload = ReturnType<typeof applyInstoreRewardPoints>['payload'];

export const watchInstoreRewardPoints = watchInCheckout(
  UPDATE_KVZ_POINTS.START,
  KVZ_SAGA.SYSTEM.CONFIGURATION_ERROR,
  ({ userKvzPoints }: PointsPayload) =>
    withLoadingOverlay(() =>
      withErrorNotice(function* changePoints(): SagaGenerator<void> {
        const previousCart = yield* select(getCheckoutCart);
        const change: typeof pointsChange = { ...pointsChange, sendRequest: sendInstorePointsRedemption };
        const query = { userKvzPoints, isStoreOrder: true };
        const cart = yield* requestDeductionChange(change, query);
        yield* storeCartResponse(cart, pointsChange.missingCartErrorCode);
        yield* setInstoreCart(cart);
        yield* refreshPaymentMethod(previousCart, query.isStoreOrder);
        const arePointsRemoved = !Number(userKvzPoints);
        if (arePointsRemoved) yield* put(setMustClearPointsForm(true));
      }),
    ),
);

/** Names under which the web shop uses this code. */
export {
  watchInstorePaymentMethod as watchChangeInstorePaymentModeRequest,
  watchInstoreRewardPoints as watchUpdateKvzPoints,
};
