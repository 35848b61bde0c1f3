import { type QueryParameters, sendBackendRequest, type UrlPath } from '@/services/http';
import { isRecord, toRecordList } from '@/services/records';
import type { CmsPage } from '../state/cmsPage';

interface CmsPageOptions {
  /** Path of the page below `cmsPage/`. */
  path: UrlPath;
  query?: QueryParameters;
  token: string;
  apiName?: string;
}

/**
 * Removes undefined entries from all lists. Editors sometimes leave an entry empty, and a single one would hide the
 * whole block.
 */
function removeUndefinedEntries<Value>(value: Value): Value {
  if (Array.isArray(value))
    return value.filter((entry) => entry !== undefined).map(removeUndefinedEntries) as Value;
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [name, removeUndefinedEntries(field)]),
  ) as Value;
}

/**
 * Fetches a page of the CMS. Throws if the response isn't a page, because screens need its slots. Some pages are also
 * stored on the phone, and an invalid page would then cause errors even after a restart.
 */
export async function fetchCmsPage({ path, query, ...options }: CmsPageOptions): Promise<CmsPage> {
  const page = await sendBackendRequest<CmsPage | null>({
    ...options,
    version: 'v3',
    cache: true,
    path: typeof path === 'string' ? `cmsPage/${path}` : ['cmsPage', ...path],
    query: { fields: 'OPTIMIZED', ...query },
  });
  if (!Array.isArray(page?.slots)) throw new TypeError('The response contains no page');
  const slots = toRecordList(removeUndefinedEntries(page.slots)).map((slot) => ({
    ...slot,
    components: toRecordList(slot.components),
  }));
  return { ...page, slots };
}
