/** The built-in configuration of checkout and payment, for all shops. */
import { settings } from 'build:settings';
import type { ConceptKey } from '../settings';
import type { PaymentMethod, QrPaymentOption, QuickCheckoutConfig, UpiApp } from './types';

type Method = Omit<PaymentMethod, 'priority'>;

const UPI: Method = { method: 'UPI', title: 'UPI', subTitle: 'Pay with your UPI app', tabIcon: 'upi' };
const PAY_LATER: Method = {
  method: 'BNPL',
  title: 'Pay Later',
  subTitle: 'Buy now pay later',
  tabIcon: 'bnpl',
};
const QR_CODE: Method = {
  method: 'QR_CODE',
  title: 'QR code/SMS',
  subTitle: 'Pay through your mobile',
  tabIcon: 'qrCode',
};
const OTHER_METHODS = [
  {
    method: 'PAY_BY_CARD',
    title: 'Credit/ debit card',
    subTitle: 'Use your Credit or Debit card.',
    tabIcon: 'payByCard',
  },
  {
    method: 'NET_BANKING',
    title: 'Net Banking',
    subTitle: 'Pay by your preferred bank.',
    tabIcon: 'netBanking',
  },
  { method: 'WALLET', title: 'Wallets', subTitle: 'Pay with your preferred wallet.', tabIcon: 'wallet' },
  { method: 'EMI', title: 'EMI', subTitle: 'Pay in easy installments.', tabIcon: 'emi' },
  { method: 'COD_PAYMENT_MODE', title: 'Cash On Delivery', subTitle: '+ Rs ', tabIcon: 'cod' },
] as const satisfies readonly Method[];
const [CARD, NET_BANKING, WALLET, EMI, CASH_ON_DELIVERY] = OTHER_METHODS;

/** Adds `priority`, which is the position in the list, to each payment method. */
const addPriorities = (methods: readonly Method[]): PaymentMethod[] =>
  methods.map((method, index) => ({ ...method, priority: index + 1 }));

/** Payment methods to show if the remote configuration has none. */
export const PAYMENT_METHODS_VIEW_CONTROL = addPriorities([
  CARD,
  EMI,
  CASH_ON_DELIVERY,
  NET_BANKING,
  WALLET,
  { ...UPI, subTitle: 'Pay with UPI app' },
]);

const PAYMENT_MODES = [
  'CREDIT_CARD',
  'DEBIT_CARD',
  'COD_PAYMENT_MODE',
  'NET_BANKING',
  'WALLET',
  'EMI',
  'UPI',
];

/** UPI apps that the shopper can select. Don't change their order, because the lists below contain the first ones. */
const UPI_APPS: readonly UpiApp[] = [
  { key: 'GPay', value: 'Google pay', selectBank: ['', '@okhdfcbank', '@oksbi', '@okicici', '@okaxis'] },
  { key: 'PhonePe', value: 'Phonepe', selectBank: ['', '@ybl'] },
  { key: 'CRED', value: 'CRED', selectBank: ['', '@axisb'] },
  { key: 'Paytm', value: 'Paytm', selectBank: ['', '@paytm'] },
  { key: 'BHIM', value: 'Bhim', selectBank: ['', '@upi'] },
  { key: 'WhatsApp', value: 'Whats app', selectBank: ['', '@icici'] },
  { key: 'Others', value: 'Other UPI apps', selectBank: [] },
];
const UPI_APPS_WITHOUT_OTHERS = UPI_APPS.slice(0, 6);
/** Apps that open for a payment, if they are installed. For all others, the shopper types their UPI id. */
const UPI_APPS_TO_OPEN = UPI_APPS.slice(0, 5);

export const PAY_BY_QR_CODE: QrPaymentOption = {
  key: 'QRCode',
  value: 'QR Code',
  description: 'Choose this option to pay through QR code',
  ctaDescription: 'Click the below button to generate QR code',
  ctaLabel: 'Generate QR Code',
};
export const PAY_BY_SMS: QrPaymentOption = {
  key: 'SMS',
  value: 'Payment Link',
  description: 'Choose this option to pay through payment link/SMS',
  ctaDescription: 'Payment link will be sent to your registered mobile number',
  ctaLabel: 'Send SMS',
};

export const createQuickCheckoutConfig = (concept: ConceptKey): QuickCheckoutConfig => {
  const { careNumber } = settings.contacts[concept];
  return {
    common: {
      customerCare: {
        call: { href: `tel:${careNumber}`, label: `Call ${careNumber}` },
        timings: 'Monday - Sunday, 10 AM - 10 PM',
      },
      privacyPolicy: { href: '/privacypolicy', label: 'Privacy Policy' },
      termsOfUse: { href: '/terms-of-use', label: 'Terms of Use' },
      termsConditions: { href: '/termsandconditions', label: 'Terms &amp; Conditions' },
      copyRight: `&copy; 2024 ${settings.rightsHolder}. All rights reserved.`,
      maximumAllowedApplyGiftCards: 5,
      maximumAppliedGiftCardsToBeShown: 16,
      qrPaymentMaxAllowedTimeInSecs: 600,
      checkQRStatusTimeoutInSecs: 45,
      checkQRStatusIntervalInSecs: 5,
      codConfirmCheckboxConfig: {
        showConfirmCheckbox: true,
        confirmCheckboxLabel: 'Kindly be available at the time of delivery and make the payment',
        confirmNoteContent: 'Note: In case of no shows, you may be blocked from our platform.',
      },
      upiIntentEnabled: true,
      instoreUpiIntentEnabled: true,
      // The first three are in seconds, `redirectionWaitTime` is in milliseconds.
      upiIntentTimer: {
        timerLoadTime: 300,
        verifyTransactionStatusApiLimit: 300,
        verifyTransactionStatusApiInterval: 5,
        redirectionWaitTime: { iOS: 20000, Android: 5000 },
      },
      isBnplEnabled: true,
    },
    desktop: {
      paymentMethodsDisplayControl: addPriorities([
        { ...UPI, subTitle: 'Pay with your preferred UPI Id.' },
        ...OTHER_METHODS,
        QR_CODE,
        PAY_LATER,
      ]),
      supportedPaymentModes: [...PAYMENT_MODES, 'QR_CODE', 'BNPL'],
      upiPaymentOptions: UPI_APPS_WITHOUT_OTHERS,
      qrPaymentOptions: [PAY_BY_QR_CODE, PAY_BY_SMS],
    },
    mobile: {
      enableBankOfferFeature: true,
      paymentMethodsDisplayControl: addPriorities([...OTHER_METHODS, UPI, PAY_LATER]),
      supportedPaymentModes: [...PAYMENT_MODES, 'BNPL'],
      upiPaymentOptions: UPI_APPS,
      upiIntentPaymentOptions: UPI_APPS_TO_OPEN,
    },
  };
};
