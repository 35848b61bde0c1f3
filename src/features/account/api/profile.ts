import { JSON_HEADERS, sendBackendRequest } from '@/services/http';
import type { Profile } from '../state/profile';

export const getProfileApi = ({ userId = 'current' }: { userId?: string }, { token }: { token: string }) =>
  sendBackendRequest<Profile>({
    version: 'v3',
    path: ['users', userId, 'profile'],
    query: {},
    headers: JSON_HEADERS,
    token,
    textAllowed: true,
  });
