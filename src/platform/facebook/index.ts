/** App events of the social network. */
import { record } from '../recorder';

/** `value` is what the event counts for in the network's sums. */
export const logEvent = (name: string, parameters: object, value?: number) =>
  record('facebook', name, { value, parameters });

export const logPurchase = (amount: number, currency: string, parameters: object) =>
  record('facebook', 'purchase', { amount, currency, parameters });
