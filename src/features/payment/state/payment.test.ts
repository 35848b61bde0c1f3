import { stateAfter, type Transition } from '../../../../jest/state';
import { updatePaytmGatewayDetailsAction } from './gateways';
import {
  hideNewCardFormAction,
  PAYMENT_DETAILS_INITIAL_REDUX_STATE,
  resetPaymentDetailsStateAction,
  updatePaymentDataStateAction,
  updatePaymentDataWithUpiDataAction,
  updatePaymentDataWithWalletDataAction,
  updatePaymentDetailsStateAction,
} from './paymentDetails';
import {
  fetchUpiIntentAppsRequest,
  fetchUpiIntentAppsRequestFailure,
  fetchUpiIntentAppsRequestSuccess,
} from './upi';

const savedCard = { formType: 'SAVED_CARD', paymentInfoId: '1', subscriptionId: '1', ccvv: '123' } as const;

test.each<Transition>([
  [
    'what is entered adds to the data of the chosen method',
    [
      updatePaymentDataWithUpiDataAction({ selectedUpiCode: 'a@b' }),
      updatePaymentDataWithUpiDataAction({ enablePayNowButton: true }),
    ],
    (state) => state.checkout.quickCheckout.paymentDetails.paymentData,
    { selectedUpiCode: 'a@b', enablePayNowButton: true },
  ],
  [
    'another method brings its own data only',
    [
      updatePaymentDataWithUpiDataAction({ selectedUpiCode: 'a@b' }),
      updatePaymentDataStateAction({
        selectedPaymentMethod: 'WALLET',
        paymentData: { selectedWalletCode: '' },
      }),
      updatePaymentDataWithWalletDataAction({ selectedWalletCode: 'W' }),
    ],
    (state) => state.checkout.quickCheckout.paymentDetails.paymentData,
    { selectedWalletCode: 'W' },
  ],
  [
    'closing the form for a new card forgets the card',
    [
      updatePaymentDataStateAction({
        paymentData: { selectedSavedCardCVV: '123', formData: savedCard },
      }),
      hideNewCardFormAction(),
    ],
    (state) => state.checkout.quickCheckout.paymentDetails.paymentData,
    {
      enablePayNowButton: false,
      selectedCardFormType: 'SAVED_CARD',
      showNewCardForm: false,
      showSavedCardsList: true,
      selectedSavedCardID: '',
      typedCardNumber: '',
      selectedSavedCardCVV: '',
      formData: null,
    },
  ],
  [
    'a reset drops what only the bill had brought',
    [updatePaymentDetailsStateAction({ signInNumber: '9876543210' }), resetPaymentDetailsStateAction()],
    (state) => state.checkout.quickCheckout.paymentDetails,
    PAYMENT_DETAILS_INITIAL_REDUX_STATE,
  ],
  [
    'the UPI apps stay listed while they are looked for again',
    [fetchUpiIntentAppsRequestSuccess(['Pay']), fetchUpiIntentAppsRequest()],
    (state) => state.fetchUpiIntentAppsReducer,
    { isFetching: true, fetched: false, data: ['Pay'], error: null },
  ],
  [
    'a phone whose UPI apps cannot be told has none',
    [fetchUpiIntentAppsRequestSuccess(['Pay']), fetchUpiIntentAppsRequestFailure('no plug-in')],
    (state) => state.fetchUpiIntentAppsReducer,
    { isFetching: false, fetched: false, data: [], error: 'no plug-in' },
  ],
  [
    'an update of the Paytm order hides its sheet unless it says otherwise',
    [
      updatePaytmGatewayDetailsAction({ showPaytmGatewayModal: true, orderDetails: { orderId: '7' } }),
      updatePaytmGatewayDetailsAction({ orderDetails: { token: 't' } }),
    ],
    (state) => state.checkout.quickCheckout.paytmGatewayDetails,
    {
      showPaytmGatewayModal: false,
      orderDetails: { orderId: '7', token: 't', tokenType: 'TXN_TOKEN', amount: '' },
    },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
