import type { Shopper } from '@/app/session/shopper';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { cmsPageRequest } from '@/features/home/api/cmsPage';

export const emptySearchPageApi = (_query: unknown, { token }: Shopper) =>
  cmsPageRequest({
    path: ['getCmsPage'],
    query: { pageId: `${BUILD_CONCEPT}${runtimePageProps.country}-emptySearchPage`, userGrouphash: '' },
    token,
  });
