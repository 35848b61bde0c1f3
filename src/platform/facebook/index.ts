/** Stand-in for the social network's SDK, in builds without it. Only records the events for the sandbox. */
import { recordSdkCall } from '../recorder';

/** The social network adds up the `value` of all events with the same name. */
export const logEvent = (name: string, parameters: object, value?: number) =>
  recordSdkCall('facebook', name, { value, parameters });

export const logPurchase = (amount: number, currency: string, parameters: object) =>
  recordSdkCall('facebook', 'purchase', { amount, currency, parameters });
