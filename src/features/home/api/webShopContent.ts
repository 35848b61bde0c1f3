import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import type { CmsPage } from '@/features/content/state/cmsPage';
import { sendBackendRequest } from '@/services/http';
import type { MetaDataRequest } from '@/services/navigation/routerState';

const SITE_ID = BUILD_CONCEPT + runtimePageProps.country;

export const appApi = () =>
  sendBackendRequest<CmsPage>({
    version: 'v3',
    cache: true,
    path: 'cmsNavigationData',
    query: { pageId: `${SITE_ID}-Homepage`, fields: 'FULL', position: 'HEADER,NAVIGATION,FOOTER' },
  });

export function homePageApi({ cpPreLandingEnabled }: { cpPreLandingEnabled?: boolean }, token: string) {
  // Torvo has two versions of this page. The configuration decides which of them is shown.
  const versionPrefix = cpPreLandingEnabled && BUILD_CONCEPT === 'torvo' ? 'tq' : '';
  return sendBackendRequest<CmsPage>({
    method: 'POST',
    version: 'v3',
    cache: true,
    path: 'cmsPage',
    query: { pageId: `${SITE_ID}-${versionPrefix}PrelandingPage`, fields: 'OPTIMIZED' },
    token,
  });
}

/** Returns the codes by which the backend finds the metadata of a page. A search page can have two codes. */
function getMetaDataCodes({ pageId, code = '', query: { pageName = '' } = {}, searchCode }: MetaDataRequest) {
  if (pageId === 'searchpage') {
    return [searchCode ? `${searchCode}SearchPage` : '', code || pageName].filter(Boolean);
  }
  const pageCode = pageName ? `${code}-${pageName}` : code;
  if (!pageCode) return [];
  return [pageId === 'departmentpage' ? `${pageCode}-department` : pageCode];
}

export const metaApi = (page: MetaDataRequest, token: string) =>
  sendBackendRequest<object>({
    path: 'cmsPage/getMetaInfo',
    query: { pageId: page.pageId ?? '', fields: 'FULL', code: getMetaDataCodes(page) },
    token,
  });
