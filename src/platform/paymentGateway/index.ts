import { NativeEventEmitter, NativeModules } from 'react-native';
import { sandboxAddress } from '../hosts';
import { sandboxGateway } from './sandbox';
import type { PaymentGatewayPort } from './types';

const { PayUSdk, CBWrapper, PayUUPI } = NativeModules;

/** The SDKs' native sides are no part of this project. Where a build lacks them, whoever calls one gets an error. */
const nativeGateway: PaymentGatewayPort = {
  makePayment: (request, onAnswer, onError) => PayUSdk.makePayment(request, onAnswer, onError),
  openCB: (request, onError, onDone) => CBWrapper.openCB(request, onError, onDone),
  onBankPage(listener) {
    const subscription = new NativeEventEmitter(CBWrapper).addListener('CBListener', listener);
    return () => subscription.remove();
  },
  makeUPIPayment: (request, onError, onSuccess) => PayUUPI.makeUPIPayment(request, onError, onSuccess),
  // Not every version of the plug-in tells them.
  intentApps: (onApps) => (PayUUPI?.intentApps ? PayUUPI.intentApps(onApps) : onApps([])),
};

export const paymentGateway = sandboxAddress ? sandboxGateway : nativeGateway;
