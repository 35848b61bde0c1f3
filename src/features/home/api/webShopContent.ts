import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import type { CmsPage } from '@/features/content/state/cmsPage';
import { commerceRequest } from '@/services/http';
import type { MetaDataRequest } from '@/services/navigation/routerState';

const SITE_ID = BUILD_CONCEPT + runtimePageProps.country;

export const appApi = () =>
  commerceRequest<CmsPage>({
    version: 'v3',
    cache: true,
    path: 'cmsNavigationData',
    query: { pageId: `${SITE_ID}-Homepage`, fields: 'FULL', position: 'HEADER,NAVIGATION,FOOTER' },
  });

export const homePageApi = ({ cpPreLandingEnabled }: { cpPreLandingEnabled?: boolean }, token: string) =>
  commerceRequest<CmsPage>({
    method: 'POST',
    version: 'v3',
    cache: true,
    path: 'cmsPage',
    query: {
      pageId: `${SITE_ID}-${cpPreLandingEnabled && BUILD_CONCEPT === 'torvo' ? 'tq' : ''}PrelandingPage`,
      fields: 'OPTIMIZED',
    },
    token,
  });

/** A search page may have two codes: one of its own and one by its name. */
function getPageCodes({ pageId, code = '', query: { pageName = '' } = {}, searchCode }: MetaDataRequest) {
  const isSearch = pageId === 'searchpage';
  const own = isSearch && searchCode ? [`${searchCode}SearchPage`] : [];
  const page = pageName && !isSearch ? `${code}-${pageName}` : code || pageName;
  if (!page) return own;
  return [...own, pageId === 'departmentpage' ? `${page}-department` : page];
}

export const metaApi = (page: MetaDataRequest, token: string) =>
  commerceRequest<object>({
    path: 'cmsPage/getMetaInfo',
    query: { pageId: page.pageId ?? '', fields: 'FULL', code: getPageCodes(page) },
    token,
  });
