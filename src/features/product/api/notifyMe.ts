import { sendBackendRequest } from '@/services/http';
import type { NotifyMeRequest, Subscription } from '../state/availability';

/** Asks the backend to send an email when the product is back in stock. Guests and members send the same request. */
export const sendNotifyMeRequest = ({ email, pid }: NotifyMeRequest, { token }: { token: string }) =>
  sendBackendRequest<Omit<Subscription, 'email'>>({
    method: 'POST',
    path: ['products', 'outofstockNotifyEmail', pid],
    query: { fields: 'FULL', userId: 'anonymous', notifyEmail: email },
    token,
    textAllowed: true,
  });

/** Names under which the web shop uses this code. */
export { sendNotifyMeRequest as notifyMe };
