/** Opens the payment step. The backend needs the address or store first, because the payment methods depend on it. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST } from '@/features/payment/state/actionTypes';
import { type BillingDetails, createPaymentDetails } from '@/features/payment/state/billingDetails';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import { updatePaymentDetailsStateAction } from '@/features/payment/state/paymentDetails';
import { getPaymentDetails, hasUsableCredit } from '@/features/payment/state/selectors';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { showCartProblem } from '@/services/alerts/errorDialogs';
import { readStoredValue } from '@/services/storage';
import { withLoadingOverlay } from '@/services/withCleanup';
import { getBillingDetailsApi, getClickAndCollectBillingDetailsApi } from '../api/billing';
import { type BillingRequest, getBillingDetailsRequestDataSelector } from '../state/billingRequest';
import { getCartDataFromResponse, updateCartDataAction } from '../state/cart';
import {
  hidePaymentsSectionAction,
  showPaymentsSectionAction,
  updateWalletAvailability,
} from '../state/page';
import { CLICK_AND_COLLECT, type ShippingMethod } from '../state/shipping';
import { CHECKOUT_STEP, GIFT_CARD_STEP, updateCheckoutStep, updateGiftCardStep } from '../state/steps';
import { showErrorAndThrow, watchInCheckout, withErrorDialog } from './checkoutErrors';
import { requestInQueue } from './checkoutRequests';
import { requireLogin } from './loginCheck';
import { reportShippingChoice } from './reportShippingChoice';

const { VALIDATION, SYSTEM, NETWORK } = QUICK_CHECKOUT_ERRORS.SHIPPING.BILLING_DETAILS_SAGA;

/** Sends the delivery address or the store to the backend, which returns the payment methods and the new total. */
function* fetchBillingDetails({
  shippingMethod,
  destination,
}: BillingRequest): SagaGenerator<BillingDetails> {
  const query = { destination, walletSelected: yield* select(hasUsableCredit) };
  if (shippingMethod === CLICK_AND_COLLECT) {
    return yield* withErrorDialog(NETWORK.CLICK_AND_COLLECT_API_FAILED, () =>
      requestInQueue(getClickAndCollectBillingDetailsApi, query),
    );
  }
  return yield* withErrorDialog(NETWORK.HOME_DELIVERY_API_FAILED, () =>
    requestInQueue(getBillingDetailsApi, query),
  );
}

/** Stores the payment methods and the new total, and shows the payment step. */
function* showPaymentStep(bill: BillingDetails, shippingMethod: ShippingMethod): SagaGenerator<void> {
  const cart = getCartDataFromResponse(bill.cart ?? {});
  if (!cart.code) showErrorAndThrow(VALIDATION.CART_DATA_INVALID);
  const config = yield* select(getQuickCheckoutReactConfigData);
  const previousPayment = yield* select(getPaymentDetails);
  const payment = createPaymentDetails(config, shippingMethod, previousPayment, bill, cart);
  const { isWalletEnabled = false, isWalletRedeemEligible = false } = bill;

  yield* put(updateCheckoutStep(CHECKOUT_STEP.PAYMENT));
  // A cart of gift cards has fewer steps, so its current step has another number. Store both.
  yield* put(updateGiftCardStep(GIFT_CARD_STEP.PAYMENT));
  yield* put(updateWalletAvailability({ isWalletEnabled, isWalletRedeemEligible }));
  yield* put(updateCartDataAction(cart));
  yield* put(updatePaymentDetailsStateAction(payment));
  yield* put(showPaymentsSectionAction());
}

/** Opens the payment step for the address or store that the shopper has selected. */
export function* openPaymentStep(): SagaGenerator<void> {
  yield* requireLogin();
  const cartId = yield* call(readStoredValue, '_kvnub');
  if (!cartId) showErrorAndThrow(VALIDATION.CART_EMPTY);
  const request = yield* select(getBillingDetailsRequestDataSelector);
  if (!request) return showErrorAndThrow(VALIDATION.REQUEST_DATA_INVALID);

  const bill = yield* fetchBillingDetails(request);
  const isBlocked = showCartProblem(bill, VALIDATION.API_RESPONSE_VALIDATION_ERROR);
  if (isBlocked) {
    yield* put(hidePaymentsSectionAction());
    return;
  }
  if (!Array.isArray(bill.availablePaymentModes)) {
    yield* put(hidePaymentsSectionAction());
    showErrorAndThrow(VALIDATION.PAYMENT_OPTIONS_NOT_AVAILABLE);
  }
  void reportShippingChoice(bill.cart ?? {}, request.shippingMethod);
  yield* showPaymentStep(bill, request.shippingMethod);
}

export const watchGoToPaymentStep = watchInCheckout(
  WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST,
  SYSTEM.CONFIGURATION_ERROR,
  () => withLoadingOverlay(openPaymentStep),
);

/** Names under which the web shop uses this code. */
export { openPaymentStep as getBillingDetails, watchGoToPaymentStep as watchGetBillingDetailsRequest };
