import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { fetchCmsPage } from '@/features/content/api/cmsPage';
import type { Shopper } from '@/services/session/shopper';

export const fetchEmptySearchPage = (_query: unknown, { token }: Shopper) =>
  fetchCmsPage({
    path: ['getCmsPage'],
    query: { pageId: `${BUILD_CONCEPT}${runtimePageProps.country}-emptySearchPage`, userGrouphash: '' },
    token,
  });

/** Names under which the web shop uses this code. */
export { fetchEmptySearchPage as emptySearchPageApi };
