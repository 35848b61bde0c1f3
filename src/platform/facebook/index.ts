/** App events of the social network. */
import { recordSdkCall } from '../recorder';

/** `value` is what the event counts for in the network's sums. */
export const logEvent = (name: string, parameters: object, value?: number) =>
  recordSdkCall('facebook', name, { value, parameters });

export const logPurchase = (amount: number, currency: string, parameters: object) =>
  recordSdkCall('facebook', 'purchase', { amount, currency, parameters });
