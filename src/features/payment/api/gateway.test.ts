import { settings } from 'build:settings';
import { Platform } from 'react-native';
import { paymentGateway } from '@/platform/paymentGateway';
import type { EmiForm, SavedCardForm } from '../state/cardForm';
import type { Payment } from './gateway';
import { payUGateway } from './payU';
import { payUUpiGateway } from './payUUpi';

const SAVED_CARD_FORM: SavedCardForm = {
  formType: 'SAVED_CARD',
  paymentInfoId: '7',
  subscriptionId: '7',
  ccvv: '123',
};
const TYPED_CARD = {
  cardType: 'CREDIT_CARD',
  cardIssuer: 'visa',
  cardNumber: '4012888888881881',
  cardHolderName: 'Asha Menon',
  expiryDate: '07/39',
  cardCvv: '123',
  saveCardStatus: true,
} as const;
const INSTALLMENT_CARD: EmiForm = {
  ...TYPED_CARD,
  formType: 'EMI',
  bankName: 'Banyan Bank',
  bankIdentifier: 'BNYN',
  installmentPlanId: 'BNYN03',
  emiDuration: 'BNYN03',
  rateOfInterest: 13,
  tenure: 3,
  installmentAmount: 400,
  installmentTotalAmount: 1200,
};
const SENT_CARD_FIELDS = {
  nameOnCard: 'Asha Menon',
  cardNumber: '4012888888881881',
  expiryMonth: '07',
  expiryYear: '2039',
  cvv: '123',
};
const BY_CARD = 'Credit / Debit Cards';
const UPI_APP = { packageName: 'app.example.pay', intentApp: 'pay' };

const createPayment = (
  method: Payment['method'],
  paymentData: Payment['paymentData'],
  offerKey?: string,
): Payment => ({
  method,
  paymentData,
  offerKey,
  gatewayData: { txnid: 'T1', amount: '99.00', bankCode: 'HDFB', store_card_token: 'token', phone: '98765' },
  payer: {},
});

/** Fields that every payment request contains. */
const COMMON = { txnId: 'T1', amount: '99.00', phone: '98765', environment: '0' };

const SDK_PAYMENTS: [name: string, system: 'android' | 'ios', payment: Payment, expectedFields: object][] = [
  [
    'a saved card',
    'android',
    createPayment('PAY_BY_CARD', { formData: SAVED_CARD_FORM }),
    { paymentType: BY_CARD, cardToken: 'token', cvv: '123' },
  ],
  [
    'a saved card',
    'ios',
    createPayment('PAY_BY_CARD', { formData: SAVED_CARD_FORM }),
    { paymentType: 'Saved Cards', cardToken: 'token', cvv: '123' },
  ],
  [
    'a new card with an offer',
    'android',
    createPayment('PAY_BY_CARD', { formData: { ...TYPED_CARD, formType: 'NEW_CARD' } }, 'TEN'),
    { paymentType: BY_CARD, ...SENT_CARD_FIELDS, store_card: 1, offerKeys: 'TEN' },
  ],
  [
    'a new card with an offer',
    'ios',
    createPayment('PAY_BY_CARD', { formData: { ...TYPED_CARD, formType: 'FRESH_CARD' } }, 'TEN'),
    { paymentType: BY_CARD, ...SENT_CARD_FIELDS, shouldSaveCard: true, offerKey: ['TEN'] },
  ],
  [
    'installments',
    'android',
    createPayment('EMI', { formData: INSTALLMENT_CARD }, 'TEN'),
    { paymentType: 'EMI', ...SENT_CARD_FIELDS, bankCode: 'BNYN03' },
  ],
  [
    'net banking',
    'android',
    createPayment('NET_BANKING', {}),
    { paymentType: 'Net Banking', bankCode: 'HDFB' },
  ],
  ['a wallet', 'android', createPayment('WALLET', {}), { paymentType: 'Cash Card', bankCode: 'HDFB' }],
];

test.each(SDK_PAYMENTS)(
  'the payment SDK gets the right fields for %s on %s',
  (_, system, payment, expected) => {
    jest.replaceProperty(Platform, 'OS', system);
    const makePayment = jest.spyOn(paymentGateway, 'makePayment').mockReturnValue();
    payUGateway(payment, () => {})();
    const [request] = makePayment.mock.lastCall ?? [];
    const filledFields = Object.entries(request ?? {}).filter(([, value]) => value !== '');
    expect(Object.fromEntries(filledFields)).toEqual({ ...COMMON, ...expected });
  },
);

test.each<[string, 'android' | 'ios', Payment['paymentData'], object]>([
  [
    'a UPI app',
    'android',
    { isIntentFlow: true, selectedIntentApp: UPI_APP },
    { payment_mode: 'INTENT', package_name: 'app.example.pay' },
  ],
  [
    'a UPI app',
    'ios',
    { isIntentFlow: true, selectedIntentApp: UPI_APP },
    { payment_mode: 'INTENT', intent_app: 'pay' },
  ],
  ['a UPI ID', 'android', { selectedUpiCode: 'asha@upi' }, { payment_mode: 'upi', vpa: 'asha@upi' }],
])('the UPI plug-in gets the right fields for %s on %s', (_, system, paymentData, expected) => {
  jest.replaceProperty(Platform, 'OS', system);
  const makePayment = jest.spyOn(paymentGateway, 'makeUPIPayment').mockReturnValue();
  payUUpiGateway(createPayment('UPI', paymentData), () => {});
  expect(makePayment.mock.lastCall?.[0].payu_payment_params).toMatchObject({
    transaction_id: 'T1',
    amount: '99.00',
    phone: 98765,
    ...expected,
  });
});

test('without the payment SDKs, payments end with an error and no UPI apps are listed', async () => {
  jest.resetModules();
  jest.doMock('build:settings', () => ({ settings: { ...settings, sandbox: undefined } }));
  const cards: typeof import('./payU') = require('./payU');
  const upi: typeof import('./payUUpi') = require('./payUUpi');
  const { getCurrentBankPage }: typeof import('@/platform/paymentGateway/openBankPage') =
    require('@/platform/paymentGateway/openBankPage');
  const reportResult = jest.fn();
  const payLater = { ...createPayment('BNPL', {}), gatewayData: { acsTemplate: '<html/>' } };
  for (const payment of [createPayment('WALLET', {}), payLater]) cards.payUGateway(payment, reportResult)();
  upi.payUUpiGateway(createPayment('UPI', { selectedUpiCode: 'asha@upi' }), reportResult);
  expect(reportResult.mock.calls).toEqual(Array(3).fill([{ type: 'ERROR' }]));
  expect(getCurrentBankPage()).toBeUndefined();
  expect(await upi.getUPIIntentApps()).toEqual([]);
});
