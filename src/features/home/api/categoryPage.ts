import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { cmsPageRequest } from '@/features/content/api/cmsPage';
import type { Shopper } from '@/services/session/shopper';

/** Names the tabs. */
export const getCmsCategoryPageApi = (_query: unknown, { token }: Shopper) =>
  cmsPageRequest({
    path: ['getCmsPage'],
    query: { userGrouphash: '', pageId: `${BUILD_CONCEPT}${runtimePageProps.country}-PrelandingPage` },
    token,
  });

export const getCategoryPageApi = ({ selectedDeptUrl }: { selectedDeptUrl: string }, { token }: Shopper) =>
  cmsPageRequest({
    // The tab's address brings its own "/" and is encoded as it must be.
    path: `shop${selectedDeptUrl}`,
    query: { brandEx: true, userGrouphash: '' },
    token,
  });
