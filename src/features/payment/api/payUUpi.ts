/** UPI: an app on this phone pays, or the shopper's bank asks them by their UPI ID. */
import { Platform } from 'react-native';
import { paymentGateway } from '@/platform/paymentGateway';
import { isIntentPayment } from '../state/transactionRequest';
import type { UpiApp } from '../state/upi';
import { environment, type Payment, type PaymentGateway } from './gateway';

const isIPhone = () => Platform.OS === 'ios';

function toMethodFields({ entered }: Payment) {
  const { selectedIntentApp: app, selectedUpiCode } = entered;
  if (!isIntentPayment(entered)) return { payment_mode: 'upi', vpa: selectedUpiCode || undefined };
  return {
    payment_mode: 'INTENT',
    disable_intent_seamless_failure: '0',
    ...(isIPhone() ? { intent_app: app?.intentApp } : { package_name: app?.packageName }),
  };
}

function createUpiRequest(payment: Payment) {
  const { gatewayData: data } = payment;
  const { udf1 = '', udf2 = '', udf3 = '', udf4 = '', udf5 = '' } = data;
  return {
    key: data.key,
    transaction_id: data.txnid,
    amount: data.amount,
    product_info: data.productinfo,
    first_name: data.firstname,
    email: data.email,
    phone: Number.parseInt(data.phone ?? '', 10) || 0,
    post_url: data.auth_txn_url,
    user_credentials: data.user_credentials,
    environment,
    hashes: { payment: data.hash },
    additional_param: { udf1, udf2, udf3, udf4, udf5 },
    ...(isIPhone()
      ? { ios_surl: data.surl, ios_furl: data.furl }
      : { android_surl: data.surl, android_furl: data.furl }),
    ...toMethodFields(payment),
  };
}

/** The plug-in tells a refusal and a failure of its own alike. */
export const payUUpiGateway: PaymentGateway = (payment, report) => {
  paymentGateway.makeUPIPayment(
    { payu_payment_params: createUpiRequest(payment) },
    () => report({ type: 'ERROR' }),
    (answer) => report({ type: 'SUCCESS', transactionId: answer?.txnid }),
  );
  return () => {};
};

/** Empty where the plug-in can't tell. */
export const getUPIIntentApps = () =>
  new Promise<UpiApp[]>((resolve) => {
    paymentGateway.intentApps((apps) => resolve(Array.isArray(apps) ? apps : []));
  });
