import { getStateAfter, type Transition } from '../../../../jest/state';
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
    'entered data is added to the data of the selected method',
    [
      updatePaymentDataWithUpiDataAction({ selectedUpiCode: 'a@b' }),
      updatePaymentDataWithUpiDataAction({ enablePayNowButton: true }),
    ],
    (state) => state.checkout.quickCheckout.paymentDetails.paymentData,
    { selectedUpiCode: 'a@b', enablePayNowButton: true },
  ],
  [
    'another payment method starts with its own data only',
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
    'closing the form for a new card removes the card details',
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
    'a reset also removes the fields that only the billing details set',
    [updatePaymentDetailsStateAction({ signInNumber: '9876543210' }), resetPaymentDetailsStateAction()],
    (state) => state.checkout.quickCheckout.paymentDetails,
    PAYMENT_DETAILS_INITIAL_REDUX_STATE,
  ],
  [
    'the UPI apps stay in the list while it is refreshed',
    [fetchUpiIntentAppsRequestSuccess(['Pay']), fetchUpiIntentAppsRequest()],
    (state) => state.fetchUpiIntentAppsReducer,
    { isFetching: true, fetched: false, data: ['Pay'], error: null },
  ],
  [
    'the list of UPI apps is empty if the phone cannot report them',
    [fetchUpiIntentAppsRequestSuccess(['Pay']), fetchUpiIntentAppsRequestFailure('no plug-in')],
    (state) => state.fetchUpiIntentAppsReducer,
    { isFetching: false, fetched: false, data: [], error: 'no plug-in' },
  ],
  [
    'an update of the Paytm order closes the Paytm dialog by default',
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
  expect(look(getStateAfter(...actions))).toEqual(expected);
});
