import { commerceRequest, type Query } from '@/app/http';
import type { CmsPage } from '../state/cmsPage';

interface Asked {
  /** The page's place among the pages of the content service. */
  path: readonly string[];
  query?: Query;
  token: string;
  apiName?: string;
}

export const cmsPageRequest = ({ path, query, ...call }: Asked) =>
  commerceRequest<CmsPage>({
    ...call,
    version: 'v3',
    cache: true,
    path: ['cmsPage', ...path],
    query: { fields: 'OPTIMIZED', ...query },
  });
