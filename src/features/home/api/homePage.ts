import { cmsPageRequest } from '@/features/content/api/cmsPage';
import type { Query } from '@/services/http';

/** Fetches the home page. Its content depends on the shopper's user segments. */
export const uberHomePageApi = (segments: Query, { token }: { token: string }) =>
  cmsPageRequest({
    path: ['uberhomepage', 'uberhome'],
    query: { brandEx: true, ...segments },
    token,
  });
