import { fetchCmsPage } from '@/features/content/api/cmsPage';
import { createSegmentQuery } from '@/features/location/api/segmentQuery';
import type { Shopper } from '@/services/session/shopper';

interface DepartmentPageQuery {
  did: string;
  /** The shopper's user segments. Some content of the page is only for certain segments. */
  segments: readonly string[];
}

export const fetchDepartmentPage = ({ did, segments }: DepartmentPageQuery, { token }: Shopper) =>
  fetchCmsPage({
    path: ['getCmsPage'],
    query: {
      // Only the web shop fills in this field.
      userGrouphash: '',
      brandEx: true,
      pageId: `${did}departmentpage-v2`,
      ...createSegmentQuery(segments),
    },
    token,
  });

/** Names under which the web shop uses this code. */
export { fetchDepartmentPage as departmentPageApi };
