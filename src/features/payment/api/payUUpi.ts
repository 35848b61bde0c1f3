/**
 * The payment gateway for UPI. The shopper pays with a UPI app on this phone, or their bank sends a payment request to
 * their UPI ID.
 */
import { Platform } from 'react-native';
import { paymentGateway } from '@/platform/paymentGateway';
import { isUpiAppPayment } from '../state/transactionRequest';
import type { UpiApp } from '../state/upi';
import { environment, type Payment, type PaymentGateway } from './gateway';

const isIPhone = () => Platform.OS === 'ios';

/** Returns the fields that name the UPI app or the UPI ID. */
function toUpiFields({ paymentData }: Payment) {
  const { selectedIntentApp: app, selectedUpiCode } = paymentData;
  if (!isUpiAppPayment(paymentData)) return { payment_mode: 'upi', vpa: selectedUpiCode || undefined };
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
    ...toUpiFields(payment),
  };
}

/**
 * Pays through the UPI plug-in. A declined payment is reported as "ERROR", because the plug-in doesn't distinguish it
 * from an error of its own.
 */
export const payUUpiGateway: PaymentGateway = (payment, reportResult) => {
  paymentGateway.makeUPIPayment(
    { payu_payment_params: createUpiRequest(payment) },
    () => reportResult({ type: 'ERROR' }),
    (response) => reportResult({ type: 'SUCCESS', transactionId: response?.txnid }),
  );
  return () => {};
};

/** Returns the UPI apps on this phone. The list is empty if the plug-in doesn't support this. */
export const getUPIIntentApps = () =>
  new Promise<UpiApp[]>((resolve) => {
    paymentGateway.intentApps((apps) => resolve(Array.isArray(apps) ? apps : []));
  });
