import { NativeEventEmitter, NativeModules } from 'react-native';
import { sandboxUrl } from '../hosts';
import { sandboxGateway } from './sandbox';
import type { PaymentSdk } from './types';

const { PayUSdk, CBWrapper, PayUUPI } = NativeModules;

/**
 * Calls the payment SDKs. Their native code isn't part of this project. If it's missing, the payment fails immediately.
 */
const nativeGateway: PaymentSdk = {
  makePayment: (request, onResponse, onError) =>
    PayUSdk ? PayUSdk.makePayment(request, onResponse, onError) : onError(),
  openCB: (request, onError, onDone) => (CBWrapper ? CBWrapper.openCB(request, onError, onDone) : onError()),
  onBankPage(listener) {
    if (!CBWrapper) return () => {};
    const subscription = new NativeEventEmitter(CBWrapper).addListener('CBListener', listener);
    return () => subscription.remove();
  },
  makeUPIPayment: (request, onError, onSuccess) =>
    PayUUPI ? PayUUPI.makeUPIPayment(request, onError, onSuccess) : onError(),
  // Some versions of the UPI SDK can't list the installed apps.
  intentApps: (onApps) => (PayUUPI?.intentApps ? PayUUPI.intentApps(onApps) : onApps([])),
};

export const paymentGateway = sandboxUrl ? sandboxGateway : nativeGateway;
