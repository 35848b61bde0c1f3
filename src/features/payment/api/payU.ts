/** Cards, instalments, net banking, wallets and paying later: the SDK prepares what the bank's page is sent. */
import { settings } from 'build:settings';
import { Platform } from 'react-native';
import { logForDeveloper } from '@/platform/log';
import { paymentGateway } from '@/platform/paymentGateway';
import type { BankPageRequest } from '@/platform/paymentGateway/types';
import { environment, type Payment, type PaymentGateway, type PaymentResult } from './gateway';

const isIPhone = () => Platform.OS === 'ios';

/** The two phones' SDKs name some fields differently. */
function toCardFields({ entered: { formData: card }, gatewayData, offerKey }: Payment) {
  if (!card) return {};
  const offer = offerKey && (isIPhone() ? { offerKey: [offerKey] } : { offerKeys: offerKey });
  if (card.formType === 'SAVED_CARD') {
    return {
      paymentType: isIPhone() ? 'Saved Cards' : 'Credit / Debit Cards',
      cardToken: gatewayData.store_card_token,
      cvv: card.ccvv,
      ...offer,
    };
  }
  const [expiryMonth, year] = card.expiryDate.split('/');
  const typed = {
    nameOnCard: card.cardHolderName,
    cardNumber: card.cardNumber,
    expiryYear: `20${year}`,
    expiryMonth,
    cvv: card.cardCvv,
  };
  if (card.formType === 'EMI') return { paymentType: 'EMI', ...typed, bankCode: card.emiDuration };
  const { saveCardStatus: isKept } = card;
  const keeping = isIPhone() ? { shouldSaveCard: isKept } : { store_card: Number(isKept) };
  return { paymentType: 'Credit / Debit Cards', ...typed, ...keeping, ...offer };
}

function toMethodFields(payment: Payment) {
  const { method, gatewayData } = payment;
  const { bankCode = '' } = gatewayData;
  if (method === 'NET_BANKING') return { paymentType: 'Net Banking', bankCode };
  if (method === 'WALLET') return { paymentType: 'Cash Card', bankCode };
  return toCardFields(payment);
}

const createPaymentRequest = (payment: Payment) => {
  const { gatewayData: data } = payment;
  return {
    key: data.key ?? '',
    txnId: data.txnid ?? '',
    amount: data.amount ?? '',
    productInfo: data.productinfo ?? '',
    firstName: data.firstname ?? '',
    email: data.email ?? '',
    phone: data.phone ?? '',
    surl: data.surl ?? '',
    furl: data.furl ?? '',
    environment,
    userCredentials: data.user_credentials ?? '',
    udf1: data.udf1 ?? '',
    udf2: data.udf2 ?? '',
    udf3: data.udf3 ?? '',
    udf4: data.udf4 ?? '',
    udf5: data.udf5 ?? '',
    hash: data.hash ?? '',
    ...toMethodFields(payment),
  };
};

const createBankPageRequest = (
  { key = '', txnid = '', auth_txn_url = '' }: Payment['gatewayData'],
  answer: string,
) => ({
  key,
  transaction_id: txnid,
  cb_config: {
    url: auth_txn_url,
    post_data: (JSON.parse(answer) as { data?: unknown }).data ?? {},
    merchant_response_timeout: 0,
  },
});

/** Whoever lends the money has a page of their own. */
const createPayLaterPageRequest = ({ gatewayData, orderCode, payer }: Payment) => ({
  key: gatewayData.key || settings.payLaterMerchantKey,
  transaction_id: orderCode || String(Date.now()),
  cb_config: {
    url: '',
    post_data: '',
    html_data: gatewayData.acsTemplate,
    view_port_wide_enable: 'false',
    auto_approve: 'false',
    auto_select_otp: 'false',
    internet_restored_window_ttl: '300',
    sms_permission: 'false',
    disable_intentseamless_failure: '1',
    disable_backbutton_dialog: 'false',
    enable_ssl_dialog: 'false',
    email: payer.email ?? '',
    first_name: payer.firstName ?? '',
    last_name: payer.lastName ?? '',
    payment_type: 'LAZYPAY',
    phone_pe_user_cache_enabled: '0',
    merchant_response_timeout: '0',
  },
});

/** By the page's own events. Any other says nothing about the payment. */
const RESULT_TYPES: Readonly<Record<string, PaymentResult['type']>> = {
  onPaymentSuccess: 'SUCCESS',
  onPaymentFailure: 'FAILURE',
  onPaymentTerminate: 'CANCELLATION',
  onBackButton: 'CANCELLATION',
  onBackApprove: 'CANCELLATION',
};

export const payUGateway: PaymentGateway = (payment, report) => {
  const fail = () => report({ type: 'ERROR' });
  const orFail = (step: () => void) => {
    try {
      step();
    } catch (error) {
      logForDeveloper(error);
      fail();
    }
  };
  const open = (payu_payment_params: BankPageRequest['payu_payment_params']) =>
    paymentGateway.openCB({ payu_payment_params }, fail, () => {});

  // First of all: once the page is open, the shopper may pay, and somebody must hear of it.
  const stopListening = paymentGateway.onBankPage(({ eventType = '', txnid: transactionId }) => {
    const type = RESULT_TYPES[eventType];
    if (type) report({ type, transactionId });
  });
  orFail(() => {
    if (payment.method === 'BNPL') {
      return payment.gatewayData.acsTemplate ? open(createPayLaterPageRequest(payment)) : fail();
    }
    const openBank = (answer: string) =>
      orFail(() => open(createBankPageRequest(payment.gatewayData, answer)));
    paymentGateway.makePayment(createPaymentRequest(payment), openBank, fail);
  });
  return stopListening;
};
