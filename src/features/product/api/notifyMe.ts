import { commerceRequest } from '@/services/http';
import type { NotifyMeRequest, Subscription } from '../state/availability';

/** Anybody may ask for it, so the services are told of no shopper. */
export const notifyMe = ({ email, pid }: NotifyMeRequest, { token }: { token: string }) =>
  commerceRequest<Omit<Subscription, 'email'>>({
    method: 'POST',
    path: ['products', 'outofstockNotifyEmail', pid],
    query: { fields: 'FULL', userId: 'anonymous', notifyEmail: email },
    token,
    textAllowed: true,
  });
