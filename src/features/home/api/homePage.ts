import { cmsPageRequest } from '@/features/content/api/cmsPage';
import type { Query } from '@/services/http';

/** The segments decide what the editors' page shows to whom. */
export const uberHomePageApi = (segments: Query, { token }: { token: string }) =>
  cmsPageRequest({
    path: ['uberhomepage', 'uberhome'],
    query: { brandEx: true, ...segments },
    token,
  });
