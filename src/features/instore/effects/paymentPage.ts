/** Opens the payment for a cart in a store. The store's billing details contain the total and the payment methods. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { QUICK_CHECKOUT_PAGE_URL, SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { AlreadyShownError, watchInCheckout } from '@/features/checkout/effects/checkoutErrors';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { requireLogin } from '@/features/checkout/effects/loginCheck';
import { getCartDataFromResponse, updateCartDataAction } from '@/features/checkout/state/cart';
import { getBillingNoticeSettings } from '@/features/checkout/state/noticeSettings';
import { showPaymentsSectionAction, updateConceptState } from '@/features/checkout/state/page';
import { CHOICE_RESETS, PAGE_RESETS } from '@/features/checkout/state/resets';
import { CHECKOUT_STEP, updateCheckoutStep } from '@/features/checkout/state/steps';
import { resetAppliedBankOfferStateAction } from '@/features/payment/state/bankOffers';
import { createPaymentDetails } from '@/features/payment/state/billingDetails';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import { PAYU } from '@/features/payment/state/gateways';
import { updatePaymentDetailsStateAction } from '@/features/payment/state/paymentDetails';
import { getPaymentDetails } from '@/features/payment/state/selectors';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { configDataRequest } from '@/services/configuration/configSelectors';
import { getCurrentPageKey, navigate } from '@/services/navigation/navigation';
import { isRecord, toRecordList } from '@/services/records';
import { withLoadingOverlay } from '@/services/withCleanup';
import { fetchInstoreBillingDetailsApi, type StoreBillingDetails } from '../api/payment';
import {
  ON_AFTER_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA,
} from '../state/actionTypes';
import {
  SELF_CHECKOUT_STEP,
  saveInstoreCartFromBillingDetailsResponse,
  setSelfCheckoutStep,
} from '../state/payment';
import {
  EMPTY_CART_PROBLEM,
  getCartProblem,
  showNoticeAndThrow,
  showPaymentNotice,
  withErrorNotice,
} from './paymentNotices';

/** Actions that reset the checkout and open its payment step. */
const OPEN_PAYMENT_STEP_ACTIONS = [
  ...PAGE_RESETS,
  ...CHOICE_RESETS,
  resetAppliedBankOfferStateAction(),
  updateConceptState(BUILD_CONCEPT),
  updateCheckoutStep(CHECKOUT_STEP.PAYMENT),
  setSelfCheckoutStep(SELF_CHECKOUT_STEP.PAYMENT),
];

const SUPPORTED_PAYMENT_MODES = ['CREDIT_CARD', 'DEBIT_CARD', 'NET_BANKING', 'WALLET', 'UPI'];

/**
 * Converts a store's billing details to the format of the online shop, which the payment page can show. Stores accept
 * fewer payment methods, have no bank offers, and set no limit for the total of a payment method.
 */
const toOnlineCheckoutFormat = ({
  availablePaymentModes,
  supportedWallets,
  ...billingDetails
}: StoreBillingDetails) => ({
  ...billingDetails,
  isBankOfferFeatureEnabled: false,
  availablePaymentModes: toRecordList(availablePaymentModes)
    .filter(({ code = '' }) => SUPPORTED_PAYMENT_MODES.includes(code))
    .map(({ code }) => ({ code, enabled: true, threshold: Number.POSITIVE_INFINITY })),
  supportedWallets: Object.entries(isRecord(supportedWallets) ? supportedWallets : {}).map(
    ([key, value]) => ({ key, value }),
  ),
});

/** Checks whether the billing details name the payment provider, and contain what the app needs for this provider. */
function hasPaymentSetup({ paymentInfo, availablePaymentModes }: StoreBillingDetails) {
  const { paymentProvider } = paymentInfo?.paymentGatewayRequestData ?? {};
  // Only for PayU, the app itself lists the payment methods. Other payment providers list them on their own page.
  return paymentProvider === PAYU ? Array.isArray(availablePaymentModes) : !!paymentProvider;
}

/** Shows a notice if the response reports a problem with the cart. Throws if the problem prevents the payment. */
function* requirePayableBillingDetails(billingDetails: StoreBillingDetails): SagaGenerator<void> {
  const hasPaymentData = hasPaymentSetup(billingDetails) && !!billingDetails.cart?.code;
  const isCartEmpty = !billingDetails.result?.cart?.totalUnitCount;
  const problem = getCartProblem(billingDetails) ?? (isCartEmpty ? EMPTY_CART_PROBLEM : undefined);
  if (problem) {
    const noticeOptions = getBillingNoticeSettings(problem);
    yield* showPaymentNotice(problem.notifyMessage, {
      ...problem,
      ...noticeOptions,
      ctaComponent: 'GO_TO_INSTORE_CART',
    });
    // If the total is only above the limit of one payment method, the shopper can use another method.
    const isLimitOfOneMethod = noticeOptions.proceedApiResponse;
    const canUseOtherMethod = hasPaymentData && isLimitOfOneMethod;
    if (!canUseOtherMethod) throw new AlreadyShownError(problem.notifyMessage);
  }
  if (!hasPaymentData) yield* showNoticeAndThrow(SOMETHING_WENT_WRONG_TRY_LATER);
}

/** Loads the billing details, and shows the payment methods. If the cart can't be paid, shows why and throws. */
function* loadInstoreBillingDetails(): SagaGenerator<void> {
  const billingDetails = yield* requestWithTimeout(fetchInstoreBillingDetailsApi, {});
  yield* requirePayableBillingDetails(billingDetails);

  const cart = getCartDataFromResponse(billingDetails.cart ?? {});
  const config = yield* select(getQuickCheckoutReactConfigData);
  const currentDetails = yield* select(getPaymentDetails);
  // Nothing is shipped, because the shopper already has the products.
  const shippingMethod = '';
  const paymentDetails = createPaymentDetails(
    config,
    shippingMethod,
    currentDetails,
    toOnlineCheckoutFormat(billingDetails),
    cart,
  );
  yield* put(saveInstoreCartFromBillingDetailsResponse(billingDetails.cart ?? {}));
  yield* put(updateCartDataAction(cart));
  yield* put(updatePaymentDetailsStateAction(paymentDetails));
  yield* put(showPaymentsSectionAction());
}

/** Prepares the payment page: resets the checkout, and loads the store's billing details. */
function* preparePaymentPage(): SagaGenerator<void> {
  yield* requireLogin();
  for (const action of OPEN_PAYMENT_STEP_ACTIONS) yield* put(action);
  yield* put(configDataRequest({ concept: BUILD_CONCEPT }));
  try {
    yield* withLoadingOverlay(() => withErrorNotice(loadInstoreBillingDetails, 'REFRESH_PAGE'));
  } catch (error) {
    // Don't pass on an error that a notice already explains, because the payment page must open to show this notice.
    if (!(error instanceof AlreadyShownError)) throw error;
  }
}

const { CONFIGURATION_ERROR } = QUICK_CHECKOUT_ERRORS.SHIPPING.BILLING_DETAILS_SAGA.SYSTEM;

export const watchInstorePaymentOpen = watchInCheckout(
  ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  CONFIGURATION_ERROR,
  function* openPayment() {
    const basketPageKey = getCurrentPageKey();
    yield* preparePaymentPage();
    // If the shopper has left the basket in the meantime, don't take them to the payment.
    const hasLeftBasket = getCurrentPageKey() !== basketPageKey;
    if (hasLeftBasket) return;
    navigate(QUICK_CHECKOUT_PAGE_URL, { query: { iS: 'true' } });
  },
);

/** Loads the billing details again on a payment page that is already open. */
export const watchInstorePaymentReload = watchInCheckout(
  ON_AFTER_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  CONFIGURATION_ERROR,
  preparePaymentPage,
);

/** Names under which the web shop uses this code. */
export {
  loadInstoreBillingDetails as getInstoreBillingDetails,
  preparePaymentPage as handleUpdateUserSelfCheckoutDetails,
  watchInstorePaymentOpen as onBeforeSelfCheckoutPageLoadSaga,
  watchInstorePaymentReload as onAfterSelfCheckoutPageLoadSaga,
};
