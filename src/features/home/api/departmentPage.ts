import { cmsPageRequest } from '@/features/content/api/cmsPage';
import { convertUserSegmentArrayToQueryParam } from '@/features/location/api/segmentQuery';
import type { Shopper } from '@/services/session/shopper';

interface DepartmentPageQuery {
  did: string;
  /** The shopper's. Some content is meant for a segment alone. */
  segments: readonly string[];
}

export const departmentPageApi = ({ did, segments }: DepartmentPageQuery, { token }: Shopper) =>
  cmsPageRequest({
    path: ['getCmsPage'],
    query: {
      userGrouphash: '',
      brandEx: true,
      pageId: `${did}departmentpage-v2`,
      ...convertUserSegmentArrayToQueryParam(segments),
    },
    token,
  });
