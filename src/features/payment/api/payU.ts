/** The payment gateway for cards, installments, net banking, wallets and pay later. It opens the bank's page. */
import { settings } from 'build:settings';
import { logForDeveloper } from '@/platform/log';
import { paymentGateway } from '@/platform/paymentGateway';
import type { BankPageRequest } from '@/platform/paymentGateway/types';
import { isIOS } from '@/services/apiUtils';
import { type Payment, type PaymentGateway, type PaymentResult, sdkEnvironment } from './gateway';

/** Converts a card to the fields of the payment SDK. Some have other names on iPhones than on Android. */
function toCardFields({ paymentData: { formData: card }, gatewayData, offerKey }: Payment) {
  if (!card) return {};
  const offer = offerKey && (isIOS() ? { offerKey: [offerKey] } : { offerKeys: offerKey });
  if (card.formType === 'SAVED_CARD') {
    return {
      paymentType: isIOS() ? 'Saved Cards' : 'Credit / Debit Cards',
      cardToken: gatewayData.store_card_token,
      cvv: card.ccvv,
      ...offer,
    };
  }
  const [expiryMonth, year] = card.expiryDate.split('/');
  const typedCard = {
    nameOnCard: card.cardHolderName,
    cardNumber: card.cardNumber,
    expiryYear: `20${year}`,
    expiryMonth,
    cvv: card.cardCvv,
  };
  // For instalments, the gateway expects the plan's ID as the bank code.
  if (card.formType === 'EMI') return { paymentType: 'EMI', ...typedCard, bankCode: card.emiDuration };
  const { saveCardStatus: mustSave } = card;
  const saveOption = isIOS() ? { shouldSaveCard: mustSave } : { store_card: Number(mustSave) };
  return { paymentType: 'Credit / Debit Cards', ...typedCard, ...saveOption, ...offer };
}

/** Returns the fields that depend on the payment method. */
function toPaymentMethodFields(payment: Payment) {
  const { method, gatewayData } = payment;
  const { bankCode = '' } = gatewayData;
  if (method === 'NET_BANKING') return { paymentType: 'Net Banking', bankCode };
  if (method === 'WALLET') return { paymentType: 'Cash Card', bankCode };
  return toCardFields(payment);
}

const createPaymentRequest = (payment: Payment) => {
  const { gatewayData } = payment;
  return {
    key: gatewayData.key ?? '',
    txnId: gatewayData.txnid ?? '',
    amount: gatewayData.amount ?? '',
    productInfo: gatewayData.productinfo ?? '',
    firstName: gatewayData.firstname ?? '',
    email: gatewayData.email ?? '',
    phone: gatewayData.phone ?? '',
    surl: gatewayData.surl ?? '',
    furl: gatewayData.furl ?? '',
    environment: sdkEnvironment,
    userCredentials: gatewayData.user_credentials ?? '',
    udf1: gatewayData.udf1 ?? '',
    udf2: gatewayData.udf2 ?? '',
    udf3: gatewayData.udf3 ?? '',
    udf4: gatewayData.udf4 ?? '',
    udf5: gatewayData.udf5 ?? '',
    hash: gatewayData.hash ?? '',
    ...toPaymentMethodFields(payment),
  };
};

/** `sdkResponse` is the JSON text with the data that the SDK has prepared for the bank's page. */
const createBankPageRequest = (
  { key = '', txnid = '', auth_txn_url = '' }: Payment['gatewayData'],
  sdkResponse: string,
) => ({
  key,
  transaction_id: txnid,
  cb_config: {
    url: auth_txn_url,
    post_data: (JSON.parse(sdkResponse) as { data?: unknown }).data ?? {},
    merchant_response_timeout: 0,
  },
});

/** Creates the request that opens the lender's page for pay later. The backend sends this page as HTML. */
const createPayLaterPageRequest = ({ gatewayData, orderCode, payer }: Payment) => ({
  key: gatewayData.key || settings.payLaterMerchantKey,
  // The payment page needs a unique ID, even if the backend has sent no order code.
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

/** Payment results by the events of the bank's page. All other events say nothing about the payment. */
const RESULT_TYPES: Readonly<Record<string, PaymentResult['type']>> = {
  onPaymentSuccess: 'SUCCESS',
  onPaymentFailure: 'FAILURE',
  onPaymentTerminate: 'CANCELLATION',
  onBackButton: 'CANCELLATION',
  onBackApprove: 'CANCELLATION',
};

/** Opens the bank's page, or the lender's page for pay later. If that fails, reports the result "ERROR". */
export const payUGateway: PaymentGateway = (payment, reportResult) => {
  const { method, gatewayData } = payment;
  const reportError = () => reportResult({ type: 'ERROR' });
  const runOrReportError = (step: () => void) => {
    try {
      step();
    } catch (error) {
      logForDeveloper(error);
      reportError();
    }
  };
  const openPage = (payu_payment_params: BankPageRequest['payu_payment_params']) =>
    paymentGateway.openCB({ payu_payment_params }, reportError, () => {});
  const openPayLaterPage = () => {
    if (gatewayData.acsTemplate) openPage(createPayLaterPageRequest(payment));
    else reportError();
  };
  const openBankPage = (sdkResponse: string) =>
    runOrReportError(() => openPage(createBankPageRequest(gatewayData, sdkResponse)));
  const prepareAndOpenBankPage = () =>
    paymentGateway.makePayment(createPaymentRequest(payment), openBankPage, reportError);

  // Listens before the page opens, because the shopper may pay as soon as it is open.
  const stopListening = paymentGateway.onBankPage(({ eventType = '', txnid: transactionId }) => {
    const type = RESULT_TYPES[eventType];
    if (type) reportResult({ type, transactionId });
  });
  runOrReportError(method === 'BNPL' ? openPayLaterPage : prepareAndOpenBankPage);
  return stopListening;
};
