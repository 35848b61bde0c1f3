import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { fetchCmsPage } from '@/features/content/api/cmsPage';
import type { Shopper } from '@/services/session/shopper';

/** Fetches the page that contains the names and URLs of the category screen's tabs. */
export const fetchCategoryTabs = (_query: unknown, { token }: Shopper) =>
  fetchCmsPage({
    path: ['getCmsPage'],
    query: { userGrouphash: '', pageId: `${BUILD_CONCEPT}${runtimePageProps.country}-PrelandingPage` },
    token,
  });

/** Fetches the content of one of the category screen's tabs. */
export const fetchCategoryPage = ({ selectedDeptUrl }: { selectedDeptUrl: string }, { token }: Shopper) =>
  fetchCmsPage({
    // The tab's URL begins with "/" and is already encoded.
    path: `shop${selectedDeptUrl}`,
    query: { brandEx: true, userGrouphash: '' },
    token,
  });

/** Names under which the web shop uses this code. */
export { fetchCategoryPage as getCategoryPageApi, fetchCategoryTabs as getCmsCategoryPageApi };
