import { fetchCmsPage } from '@/features/content/api/cmsPage';
import type { QueryParameters } from '@/services/http';

/** Fetches the home page. Its content depends on the shopper's user segments. */
export const fetchHomePage = (segments: QueryParameters, { token }: { token: string }) =>
  fetchCmsPage({
    path: ['uberhomepage', 'uberhome'],
    query: { brandEx: true, ...segments },
    token,
  });

/** Names under which the web shop uses this code. */
export { fetchHomePage as uberHomePageApi };
