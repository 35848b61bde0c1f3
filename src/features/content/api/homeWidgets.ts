import { getGeoSegmentDataFromCookie } from '@/features/location/state/storedLocation';
import { commerceRequest, type Query } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { ActiveOrder, BasketSummary, SegmentationBanner } from '../state/homeWidgets';

const widget = <Answer>(user: string, resource: string, token: string, query: Query = {}) =>
  commerceRequest<Answer>({ version: 'v3', path: ['users', user, 'uberHome', resource], query, token });

/** A shopper whose record has not come yet is asked for as a guest. Without a cart there is nothing to sum up. */
export async function getOneClickCheckoutApi(
  { user }: { user: string },
  { status, token, anonymousToken }: Pick<Shopper, 'status' | 'token' | 'anonymousToken'>,
): Promise<BasketSummary> {
  const { _kvnub: guid } = status;
  if (!guid) return {};
  return user === 'anonymous'
    ? widget(user, 'uberHomeCart', anonymousToken, { guid })
    : widget(user, 'uberHomeCart', token);
}

/** Guests have neither an order nor a banner of their own. */
const isGuest = ({ user }: Pick<Shopper, 'user'>) => user === 'anonymous';

export const getLiveOrderStatusApi = async (_: unknown, shopper: Pick<Shopper, 'token' | 'user'>) =>
  isGuest(shopper) ? {} : widget<ActiveOrder>('current', 'uberHomeActiveOrder', shopper.token);

/** The resource is spelt like this. */
export async function segmentationBannerApi(
  { user }: { user: string },
  shopper: Pick<Shopper, 'token' | 'user'>,
): Promise<SegmentationBanner> {
  if (isGuest(shopper)) return {};
  const { city } = await getGeoSegmentDataFromCookie();
  return widget(user, 'segementComponents', shopper.token, { fields: 'OPTIMIZED', city: city || undefined });
}
