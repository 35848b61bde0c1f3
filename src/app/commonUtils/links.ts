/** Reading and building the web shop's links. */
import { settings } from 'build:settings';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT } from '@/config/build';
import { HOME_PATH } from '../navigation/routes';

/** The host of a link with any scheme, or with none; empty for a bare path. */
function hostOf(link: string) {
  const authority = /^(?:[a-z][a-z\d+.-]*:)?(?:\/\/)?([^/?#\\]*)/i.exec(link)?.[1] ?? '';
  return authority
    .slice(authority.lastIndexOf('@') + 1)
    .replace(/:\d*$/, '')
    .toLowerCase();
}

const ownHosts = [...Object.values(settings.webShopHosts), hostOf(getApiBaseUrl(BUILD_CONCEPT))];

/** Whether a link leads to one of the four shops. Its host decides, not a name that stands somewhere in it. */
export const exclueOtherDomains = (link: string) => {
  const host = hostOf(link);
  return ownHosts.some((own) => host === own || host.endsWith(`.${own}`));
};

/** The site path of a link, with its query; a path stays as it is. */
export const sitePathOf = (link = '') => link.replace(/^[a-z][a-z\d+.-]*:\/\/[^/]*/i, '') || HOME_PATH;

const textBehind = (marker: string) => (path: string) => path.split(marker)[1]?.split('?')[0] ?? null;

/** The id behind the marker, up to the query; null when the path holds no such marker. */
export const getDepartmentId = textBehind('/department/');
export const getSisId = textBehind('/sis/');
