import { JSON_HEADERS, sendBackendRequest } from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type { Shopper } from '@/services/session/shopper';
import type {
  MembershipCheckRecord,
  MembershipInfoRecord,
  MembershipProfileRecord,
  MembershipStaticTextRecord,
  OfflineVoucherRecord,
} from '../state/membership';

type TokenOwner = Pick<Shopper, 'token'>;

interface UserQuery {
  userId?: string;
}

export const fetchMembershipCheck = (_: unknown, { token }: TokenOwner) =>
  sendBackendRequest<MembershipCheckRecord>({
    version: 'v3',
    path: ['users', 'current', 'subscriptionUser'],
    query: {},
    headers: JSON_HEADERS,
    token,
  });

export const fetchMembershipInfo = (_: unknown, { token }: TokenOwner) =>
  sendBackendRequest<MembershipInfoRecord>({
    version: 'v3',
    path: ['products', 'subscriptions'],
    query: { fields: 'FULL' },
    headers: JSON_HEADERS,
    token,
    textAllowed: true,
  });

export const fetchMembershipProfile = ({ userId = 'current' }: UserQuery, { token }: TokenOwner) =>
  sendBackendRequest<MembershipProfileRecord>({
    version: 'v3',
    path: ['users', userId, 'customerSubscriptions'],
    query: {},
    headers: JSON_HEADERS,
    token,
  });

export const fetchOfflineCoupons = ({ userId = 'current' }: UserQuery, { token }: TokenOwner) =>
  sendBackendRequest<OfflineVoucherRecord>({
    version: 'v3',
    path: ['users', userId, 'offlineVoucher'],
    query: {},
    headers: JSON_HEADERS,
    token,
  });

/** These texts are public, so the request needs no token. */
export const fetchMembershipStaticText = ({ componentId }: { componentId: string }) =>
  sendBackendRequest<MembershipStaticTextRecord>({
    // The empty text adds a slash to the end of the path.
    path: ['cmsPage', 'getComponent', ''],
    query: { componentId },
    textAllowed: true,
  });

export const fetchRelationships = ({ cookies }: { cookies: Record<string, string> }) =>
  sendBackendRequest<object>({
    version: 'v3',
    path: ['relationships'],
    query: {},
    headers: { ...JSON_HEADERS, cookie: stringifyCookie(cookies) },
    textAllowed: true,
  });

/** Names under which the web shop uses this code. */
export {
  fetchMembershipCheck as checkMembershipExistApi,
  fetchMembershipInfo as membershipInfoApi,
  fetchMembershipProfile as membershipProfileApi,
  fetchMembershipStaticText as getMembershipStaticTextApi,
  fetchOfflineCoupons as offlineCouponsApi,
  fetchRelationships as getRelationshipsApi,
};
