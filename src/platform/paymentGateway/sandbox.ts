/** Stand-in for the payment SDKs, in sandbox builds. Every payment opens a page of the sandbox's bank. */
import { openBankPage } from './openBankPage';
import type { BankPageEvent, PaymentSdk } from './types';

const bankPageListeners = new Set<(event: BankPageEvent) => void>();

const createPaymentQuery = (txnid = '', amount = '') => new URLSearchParams({ txnid, amount }).toString();

export const sandboxGateway: PaymentSdk = {
  makePayment({ txnId, amount }, onResponse) {
    onResponse(JSON.stringify({ data: createPaymentQuery(txnId, amount) }));
  },
  openCB({ payu_payment_params: { cb_config: page } }) {
    // "Pay later" passes a whole HTML page, which contains a link to the bank's page.
    const address = page.html_data
      ? /https:[^'"]+/.exec(page.html_data)?.[0]
      : `${page.url}?${page.post_data}`;
    openBankPage(address ?? '', (event) => {
      for (const listener of bankPageListeners) listener(event);
    });
  },
  onBankPage(listener) {
    bankPageListeners.add(listener);
    return () => {
      bankPageListeners.delete(listener);
    };
  },
  makeUPIPayment({ payu_payment_params: payment }, onError, onSuccess) {
    openBankPage(
      `${payment.post_url}?${createPaymentQuery(payment.transaction_id, payment.amount)}`,
      (event) =>
        event.eventType === 'onPaymentSuccess' ? onSuccess(event) : onError({ message: event.error_Message }),
    );
  },
  intentApps(onApps) {
    onApps([
      { title: 'Google Pay', value: 'app.example.gpay' },
      { title: 'PhonePe', value: 'app.example.phonepe' },
      { title: 'BHIM', value: 'app.example.bhim' },
    ]);
  },
};
