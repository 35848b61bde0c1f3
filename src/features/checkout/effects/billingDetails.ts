/** From the shipping step to the payment: the services say how this cart can be paid, now that they know where it goes. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST } from '@/features/payment/state/actionTypes';
import { getConstructedPaymentDetailsForReduxState } from '@/features/payment/state/bill';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import { updatePaymentDetailsStateAction } from '@/features/payment/state/paymentDetails';
import {
  getPaymentDetailsReduxState,
  getWalletSelectedStatusSelector,
} from '@/features/payment/state/selectors';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { handleApiResponseValidationErrors } from '@/services/alerts/handleGenericError';
import { getKey } from '@/services/storage';
import { withLoadingOverlay } from '@/services/withCleanup';
import { getBillingDetailsApi, getClickAndCollectBillingDetailsApi } from '../api/billing';
import { getBillingDetailsRequestDataSelector } from '../state/billingRequest';
import { getCartDataFromResponse, updateCartDataAction } from '../state/cart';
import {
  hidePaymentsSectionAction,
  showPaymentsSectionAction,
  updateWalletSelectedStateAction,
} from '../state/page';
import { CLICK_AND_COLLECT } from '../state/shipping';
import { updateGcCheckoutStateAction, updateUserCheckoutStateAction } from '../state/steps';
import { showErrorAndThrow, watchInCheckout, withErrorDialog } from './checkoutErrors';
import { requestInQueue } from './checkoutRequests';
import { needLogin } from './loginCheck';
import { reportShippingChoice } from './reportShippingChoice';

const { VALIDATION, SYSTEM, NETWORK } = QUICK_CHECKOUT_ERRORS.SHIPPING.BILLING_DETAILS_SAGA;

export function* getBillingDetails(): SagaGenerator<void> {
  yield* needLogin();
  if (!(yield* call(getKey, '_kvnub'))) showErrorAndThrow(VALIDATION.CART_EMPTY);
  const request = yield* select(getBillingDetailsRequestDataSelector);
  if (!request) return showErrorAndThrow(VALIDATION.REQUEST_DATA_INVALID);

  const { shippingMethod, place } = request;
  const [ask, failed] =
    shippingMethod === CLICK_AND_COLLECT
      ? [getClickAndCollectBillingDetailsApi, NETWORK.CLICK_AND_COLLECT_API_FAILED]
      : [getBillingDetailsApi, NETWORK.HOME_DELIVERY_API_FAILED];
  const walletSelected = yield* select(getWalletSelectedStatusSelector);
  const bill = yield* withErrorDialog(failed, () => requestInQueue(ask, { place, walletSelected }));
  if (handleApiResponseValidationErrors(bill, VALIDATION.API_RESPONSE_VALIDATION_ERROR)) {
    yield* put(hidePaymentsSectionAction());
    return;
  }
  if (!Array.isArray(bill.availablePaymentModes)) {
    yield* put(hidePaymentsSectionAction());
    showErrorAndThrow(VALIDATION.PAYMENT_OPTIONS_NOT_AVAILABLE);
  }
  void reportShippingChoice(bill.cart ?? {}, shippingMethod);

  const cart = getCartDataFromResponse(bill.cart ?? {});
  if (!cart.code) showErrorAndThrow(VALIDATION.CART_DATA_INVALID);
  const config = yield* select(getQuickCheckoutReactConfigData);
  const current = yield* select(getPaymentDetailsReduxState);
  const payment = getConstructedPaymentDetailsForReduxState(config, shippingMethod, current, bill, cart);
  const { isWalletEnabled = false, isWalletRedeemEligible = false } = bill;

  yield* put(updateUserCheckoutStateAction(3));
  yield* put(updateGcCheckoutStateAction(2));
  yield* put(updateWalletSelectedStateAction({ isWalletEnabled, isWalletRedeemEligible }));
  yield* put(updateCartDataAction(cart));
  yield* put(updatePaymentDetailsStateAction(payment));
  yield* put(showPaymentsSectionAction());
}

export const watchGetBillingDetailsRequest = watchInCheckout(
  WATCH_FETCH_BILLING_DETAILS_FOR_SHIPPING_ADDRESS_REQUEST,
  SYSTEM.CONFIGURATION_ERROR,
  () => withLoadingOverlay(getBillingDetails),
);
