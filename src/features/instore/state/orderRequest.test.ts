import { updateCartDataAction } from '@/features/checkout/state/cart';
import type { CardFormRecord } from '@/features/payment/state/cardForm';
import {
  type PaymentDetails,
  updatePaymentDetailsStateAction,
  ZERO_COST_INITIAL_REDUX_STATE,
} from '@/features/payment/state/paymentDetails';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { stateAfter } from '../../../../jest/state';
import { getInstoreOrderRequest } from './orderRequest';

const CARD = { formType: 'NEW_CARD', cardType: 'DEBIT_CARD', cardIssuer: 'visa' } as CardFormRecord;
const SAVED = { formType: 'SAVED_CARD', paymentInfoId: '7', subscriptionId: '8', ccvv: '739' } as const;
const nothingLeft = { ...ZERO_COST_INITIAL_REDUX_STATE, enabled: true };

const by = (
  selectedPaymentMethod: PaymentDetails['selectedPaymentMethod'],
  paymentData: PaymentDetails['paymentData'] = {},
) => ({ selectedPaymentMethod, paymentData });

test.each<[provider: string, Partial<PaymentDetails>, isPlaced: boolean, fields: object | undefined]>([
  [
    'PayU',
    by('PAY_BY_CARD', { formData: CARD }),
    false,
    { cardPaymentInfo: { cardType: 'visa', paymentMode: 'DEBIT_CARD' } },
  ],
  ['PayU', by('PAY_BY_CARD', { formData: SAVED }), false, { cardPaymentInfo: { paymentInfoId: '7' } }],
  ['PayU', by('PAY_BY_CARD'), false, undefined],
  [
    'PayU',
    by('NET_BANKING', { selectedNetBankCode: 'HDFB' }),
    true,
    { paymentMode: 'NET_BANKING', bankName: 'HDFB' },
  ],
  [
    'PayU',
    by('WALLET', { selectedWalletCode: 'PAYTM' }),
    true,
    { paymentMode: 'WALLET', walletName: 'PAYTM' },
  ],
  [
    'PayU',
    by('UPI', { selectedPaymentCode: 'GPay' }),
    false,
    { intent: 'true', paymentMode: 'UPI', selectedUpiPSP: 'GPay' },
  ],
  [
    'PayU',
    by('UPI', { selectedPaymentCode: 'Others', selectedUpiCode: 'a@b' }),
    true,
    { paymentMode: 'UPI', vpa: 'a@b' },
  ],
  ['PayU', by('EMI'), false, undefined],
  ['PayU', { ...by('WALLET'), zeroCostDetails: nothingLeft }, true, {}],
  ['paytm', by('WALLET'), false, { paymentMode: 'VOID' }],
  ['', { ...by('WALLET'), zeroCostDetails: nothingLeft }, true, undefined],
])('%s, %j: placed at once: %s, with %j', (paymentProvider, details, isPlaced, fields) => {
  const { paymentGatewayDetails } = stateAfter().checkout.quickCheckout.paymentDetails;
  const state = stateAfter(
    configRequestSuccess({ quickCheckoutPage: { common: { instoreUpiIntentEnabled: true } } } as never),
    updateCartDataAction({ code: '5' }),
    updatePaymentDetailsStateAction({
      ...details,
      paymentGatewayDetails: { ...paymentGatewayDetails, paymentProvider },
    }),
  );
  const request = fields && { isPlaced, body: { cartId: '5', ...fields } };
  expect(getInstoreOrderRequest(state)).toEqual(request);
});
