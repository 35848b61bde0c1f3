import { commerceRequest } from '@/services/http';
import type {
  MembershipInfoRecord,
  MembershipProfileRecord,
  MembershipStaticTextRecord,
} from '../state/membership';

interface Asking {
  token: string;
}

export const membershipInfoApi = (_: unknown, { token }: Asking) =>
  commerceRequest<MembershipInfoRecord>({
    version: 'v3',
    path: ['products', 'subscriptions'],
    query: { fields: 'FULL' },
    token,
    textAllowed: true,
  });

export const membershipProfileApi = ({ userId = 'current' }: { userId?: string }, { token }: Asking) =>
  commerceRequest<MembershipProfileRecord>({
    version: 'v3',
    path: ['users', userId, 'customerSubscriptions'],
    query: {},
    token,
  });

/** Public: it is asked for without a token. */
export const getMembershipStaticTextApi = ({ componentId }: { componentId: string }) =>
  commerceRequest<MembershipStaticTextRecord>({
    path: ['cmsPage', 'getComponent', ''],
    query: { componentId },
    textAllowed: true,
  });
