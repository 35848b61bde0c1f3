/** Opens the payment for the cart in the store: the store says what it comes to there, and how it can be paid. */
import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { QUICK_CHECKOUT_PAGE_URL, SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { AlreadyShownError, watchInCheckout } from '@/features/checkout/effects/checkoutErrors';
import { requestWithTimeout } from '@/features/checkout/effects/checkoutRequests';
import { needLogin } from '@/features/checkout/effects/loginCheck';
import { getCartDataFromResponse, updateCartDataAction } from '@/features/checkout/state/cart';
import { getErrorComponentForBillingDetailsAPIResponse } from '@/features/checkout/state/errorComponents';
import { showPaymentsSectionAction, updateConceptState } from '@/features/checkout/state/page';
import { CHOICE_RESETS, PAGE_RESETS } from '@/features/checkout/state/resets';
import { updateUserCheckoutStateAction } from '@/features/checkout/state/steps';
import { resetAppliedBankOfferStateAction } from '@/features/payment/state/bankOffers';
import { getConstructedPaymentDetailsForReduxState } from '@/features/payment/state/bill';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import { PAYU } from '@/features/payment/state/gateways';
import { updatePaymentDetailsStateAction } from '@/features/payment/state/paymentDetails';
import { getPaymentDetailsReduxState } from '@/features/payment/state/selectors';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { configDataRequest } from '@/services/configuration/configSelectors';
import { navigate, shownPage } from '@/services/navigation/navigation';
import { isRecord, toRecordList } from '@/services/records';
import { withLoadingOverlay } from '@/services/withCleanup';
import { fetchInstoreBillingDetailsApi, type StoreBill } from '../api/payment';
import {
  ON_AFTER_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA,
} from '../state/actionTypes';
import {
  instoreUpdateUserCheckoutStateAction,
  saveInstoreCartFromBillingDetailsResponse,
} from '../state/payment';
import {
  EMPTY_CART_PROBLEM,
  getCartProblem,
  showNotice,
  showNoticeAndThrow,
  withErrorNotice,
} from './paymentNotices';

const RESET_ACTIONS = [
  ...PAGE_RESETS,
  ...CHOICE_RESETS,
  resetAppliedBankOfferStateAction(),
  updateConceptState(BUILD_CONCEPT),
  updateUserCheckoutStateAction(3),
  instoreUpdateUserCheckoutStateAction(2),
];

const SUPPORTED_PAYMENT_MODES = ['CREDIT_CARD', 'DEBIT_CARD', 'NET_BANKING', 'WALLET', 'UPI'];

/** The bill as the online payment reads it. Stores take fewer ways to pay, for any sum and without a bank's offers. */
const toOnlineBillingDetails = ({ availablePaymentModes, supportedWallets, ...bill }: StoreBill) => ({
  ...bill,
  isBankOfferFeatureEnabled: false,
  availablePaymentModes: toRecordList(availablePaymentModes)
    .filter(({ code = '' }) => SUPPORTED_PAYMENT_MODES.includes(code))
    .map(({ code }) => ({ code, enabled: true, threshold: Number.POSITIVE_INFINITY })),
  supportedWallets: Object.entries(isRecord(supportedWallets) ? supportedWallets : {}).map(
    ([key, value]) => ({ key, value }),
  ),
});

function* getInstoreBillingDetails(): SagaGenerator<void> {
  const bill = yield* requestWithTimeout(fetchInstoreBillingDetailsApi, {});
  const { paymentProvider } = bill.paymentInfo?.paymentGatewayRequestData ?? {};
  const hasModes = paymentProvider === PAYU ? Array.isArray(bill.availablePaymentModes) : !!paymentProvider;
  const cart = getCartDataFromResponse(bill.cart ?? {});
  const isPayable = hasModes && !!cart.code;
  const problem =
    getCartProblem(bill) ?? (bill.result?.cart?.totalUnitCount ? undefined : EMPTY_CART_PROBLEM);
  if (problem) {
    const look = getErrorComponentForBillingDetailsAPIResponse(problem);
    yield* showNotice(problem.notifyMessage, { ...problem, ...look, ctaComponent: 'GO_TO_INSTORE_CART' });
    // Above the limit of one way to pay, there are others.
    if (!isPayable || !look.proceedApiResponse) throw new AlreadyShownError(problem.notifyMessage);
  }
  if (!isPayable) yield* showNoticeAndThrow(SOMETHING_WENT_WRONG_TRY_LATER);

  const config = yield* select(getQuickCheckoutReactConfigData);
  const current = yield* select(getPaymentDetailsReduxState);
  const payment = getConstructedPaymentDetailsForReduxState(
    config,
    '',
    current,
    toOnlineBillingDetails(bill),
    cart,
  );
  yield* put(saveInstoreCartFromBillingDetailsResponse(bill.cart ?? {}));
  yield* put(updateCartDataAction(cart));
  yield* put(updatePaymentDetailsStateAction(payment));
  yield* put(showPaymentsSectionAction());
}

function* handleUpdateUserSelfCheckoutDetails(): SagaGenerator<void> {
  yield* needLogin();
  for (const reset of RESET_ACTIONS) yield* put(reset);
  yield* put(configDataRequest({ concept: BUILD_CONCEPT }));
  try {
    yield* withLoadingOverlay(() => withErrorNotice(getInstoreBillingDetails, 'REFRESH_PAGE'));
  } catch (error) {
    // The page says it.
    if (!(error instanceof AlreadyShownError)) throw error;
  }
}

const { CONFIGURATION_ERROR } = QUICK_CHECKOUT_ERRORS.SHIPPING.BILLING_DETAILS_SAGA.SYSTEM;

export const onBeforeSelfCheckoutPageLoadSaga = watchInCheckout(
  ON_BEFORE_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  CONFIGURATION_ERROR,
  function* openPayment() {
    const askedFrom = shownPage();
    yield* handleUpdateUserSelfCheckoutDetails();
    // Whoever has left the basket meanwhile stays where they are.
    if (shownPage() !== askedFrom) return;
    navigate(QUICK_CHECKOUT_PAGE_URL, { query: { iS: 'true' } });
  },
);

/** For a page that is open. */
export const onAfterSelfCheckoutPageLoadSaga = watchInCheckout(
  ON_AFTER_SELF_CHECKOUT_PAGE_LOAD_SAGA,
  CONFIGURATION_ERROR,
  handleUpdateUserSelfCheckoutDetails,
);
