import { commerceRequest } from '@/services/http';
import type { NotifyMeRequest, Subscription } from '../state/availability';

/** Requests an email for when the product is back in stock. Guests can do so too, so the request names no shopper. */
export const notifyMe = ({ email, pid }: NotifyMeRequest, { token }: { token: string }) =>
  commerceRequest<Omit<Subscription, 'email'>>({
    method: 'POST',
    path: ['products', 'outofstockNotifyEmail', pid],
    query: { fields: 'FULL', userId: 'anonymous', notifyEmail: email },
    token,
    textAllowed: true,
  });
