/**
 * The payment gateway for UPI. The shopper pays with a UPI app on this phone, or their bank sends a payment request to
 * their UPI ID.
 */

import { paymentGateway } from '@/platform/paymentGateway';
import { isIOS } from '@/services/apiUtils';
import { isUpiAppPayment } from '../state/transactionRequest';
import type { UpiApp } from '../state/upi';
import { type Payment, type PaymentGateway, sdkEnvironment } from './gateway';

/** Returns the fields that name the UPI app or the UPI ID. */
function toUpiFields({ paymentData }: Payment) {
  const { selectedIntentApp: app, selectedUpiCode } = paymentData;
  if (!isUpiAppPayment(paymentData)) return { payment_mode: 'upi', vpa: selectedUpiCode || undefined };
  return {
    payment_mode: 'INTENT',
    disable_intent_seamless_failure: '0',
    ...(isIOS() ? { intent_app: app?.intentApp } : { package_name: app?.packageName }),
  };
}

function createUpiRequest(payment: Payment) {
  const { gatewayData } = payment;
  const { udf1 = '', udf2 = '', udf3 = '', udf4 = '', udf5 = '' } = gatewayData;
  return {
    key: gatewayData.key,
    transaction_id: gatewayData.txnid,
    amount: gatewayData.amount,
    product_info: gatewayData.productinfo,
    first_name: gatewayData.firstname,
    email: gatewayData.email,
    phone: Number.parseInt(gatewayData.phone ?? '', 10) || 0,
    post_url: gatewayData.auth_txn_url,
    user_credentials: gatewayData.user_credentials,
    environment: sdkEnvironment,
    hashes: { payment: gatewayData.hash },
    additional_param: { udf1, udf2, udf3, udf4, udf5 },
    ...(isIOS()
      ? { ios_surl: gatewayData.surl, ios_furl: gatewayData.furl }
      : { android_surl: gatewayData.surl, android_furl: gatewayData.furl }),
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
