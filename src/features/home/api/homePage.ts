import type { Query } from '@/app/http';
import { cmsPageRequest } from './cmsPage';

/** The segments decide what the editors' page shows to whom. */
export const uberHomePageApi = (segments: Query, { token }: { token: string }) =>
  cmsPageRequest({
    path: ['uberhomepage', 'uberhome'],
    query: { brandEx: true, ...segments },
    token,
  });
