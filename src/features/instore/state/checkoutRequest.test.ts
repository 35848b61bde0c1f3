import { updateCartDataAction } from '@/features/checkout/state/cart';
import type { CardFormRecord } from '@/features/payment/state/cardForm';
import {
  type PaymentDetails,
  updatePaymentDetailsStateAction,
  ZERO_COST_INITIAL_REDUX_STATE,
} from '@/features/payment/state/paymentDetails';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { getStateAfter } from '../../../../jest/state';
import { getInstoreCheckoutRequest } from './checkoutRequest';

const NEW_CARD = { formType: 'NEW_CARD', cardType: 'DEBIT_CARD', cardIssuer: 'visa' } as CardFormRecord;
const SAVED_CARD = { formType: 'SAVED_CARD', paymentInfoId: '7', subscriptionId: '8', ccvv: '739' } as const;
const zeroCostDetails = { ...ZERO_COST_INITIAL_REDUX_STATE, enabled: true };

const payBy = (
  selectedPaymentMethod: PaymentDetails['selectedPaymentMethod'],
  paymentData: PaymentDetails['paymentData'] = {},
) => ({ selectedPaymentMethod, paymentData });

type Case = [
  name: string,
  paymentProvider: string,
  payment: Partial<PaymentDetails>,
  placesOrder: boolean,
  fields: object | undefined,
];

test.each<Case>([
  [
    'with a new card prepares the payment',
    'PayU',
    payBy('PAY_BY_CARD', { formData: NEW_CARD }),
    false,
    { cardPaymentInfo: { cardType: 'visa', paymentMode: 'DEBIT_CARD' } },
  ],
  [
    'with a saved card prepares the payment',
    'PayU',
    payBy('PAY_BY_CARD', { formData: SAVED_CARD }),
    false,
    { cardPaymentInfo: { paymentInfoId: '7' } },
  ],
  ['by card without any card details sends no request', 'PayU', payBy('PAY_BY_CARD'), false, undefined],
  [
    'by net banking places the order',
    'PayU',
    payBy('NET_BANKING', { selectedNetBankCode: 'HDFB' }),
    true,
    { paymentMode: 'NET_BANKING', bankName: 'HDFB' },
  ],
  [
    'with a wallet places the order',
    'PayU',
    payBy('WALLET', { selectedWalletCode: 'PAYTM' }),
    true,
    { paymentMode: 'WALLET', walletName: 'PAYTM' },
  ],
  [
    'with a UPI app prepares the payment',
    'PayU',
    payBy('UPI', { selectedPaymentCode: 'GPay' }),
    false,
    { intent: 'true', paymentMode: 'UPI', selectedUpiPSP: 'GPay' },
  ],
  [
    'with a UPI ID places the order',
    'PayU',
    payBy('UPI', { selectedPaymentCode: 'Others', selectedUpiCode: 'a@b' }),
    true,
    { paymentMode: 'UPI', vpa: 'a@b' },
  ],
  ['in installments sends no request', 'PayU', payBy('EMI'), false, undefined],
  ['with nothing left to pay places the order', 'PayU', { ...payBy('WALLET'), zeroCostDetails }, true, {}],
  ['through Paytm prepares the payment', 'paytm', payBy('WALLET'), false, { paymentMode: 'VOID' }],
  [
    'without a payment provider sends no request',
    '',
    { ...payBy('WALLET'), zeroCostDetails },
    true,
    undefined,
  ],
])('paying %s', (_, paymentProvider, payment, placesOrder, fields) => {
  const { paymentGatewayDetails } = getStateAfter().checkout.quickCheckout.paymentDetails;
  const state = getStateAfter(
    configRequestSuccess({ quickCheckoutPage: { common: { instoreUpiIntentEnabled: true } } } as never),
    updateCartDataAction({ code: '5' }),
    updatePaymentDetailsStateAction({
      ...payment,
      paymentGatewayDetails: { ...paymentGatewayDetails, paymentProvider },
    }),
  );
  const request = fields && { placesOrder, body: { cartId: '5', ...fields } };
  expect(getInstoreCheckoutRequest(state)).toEqual(request);
});
