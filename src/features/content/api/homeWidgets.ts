import { commerceRequest, type Query } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { ActiveOrder, BasketSummary, SegmentationBanner } from '../state/homeWidgets';

const widget = <Answer>(user: string, resource: string, token: string, query: Query = {}) =>
  commerceRequest<Answer>({ version: 'v3', path: ['users', user, 'uberHome', resource], query, token });

/** A shopper whose record has not come yet is asked for as a guest. */
export const getOneClickCheckoutApi = (
  { user }: { user: string },
  { status, token, anonymousToken }: Pick<Shopper, 'status' | 'token' | 'anonymousToken'>,
) =>
  user === 'anonymous'
    ? widget<BasketSummary>(user, 'uberHomeCart', anonymousToken, { guid: status._kvnub })
    : widget<BasketSummary>(user, 'uberHomeCart', token);

export const getLiveOrderStatusApi = (_: unknown, { token }: { token: string }) =>
  widget<ActiveOrder>('current', 'uberHomeActiveOrder', token);

/** The resource is spelt like this. */
export const segmentationBannerApi = (
  { user, city }: { user: string; city?: string },
  { token }: { token: string },
) =>
  widget<SegmentationBanner>(user, 'segementComponents', token, {
    fields: 'OPTIMIZED',
    city: city || undefined,
  });
