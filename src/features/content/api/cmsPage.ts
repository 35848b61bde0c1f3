import { commerceRequest, type Path, type Query } from '@/services/http';
import { isRecord, toRecordList } from '@/services/records';
import type { CmsPage } from '../state/cmsPage';

interface CmsPageOptions {
  /** The page's place among the pages of the content service. */
  path: Path;
  query?: Query;
  token: string;
  apiName?: string;
}

/** Editors leave places in lists empty, which must not cost a block its other banners. */
function removeEmptyEntries<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.filter((entry) => entry !== undefined).map(removeEmptyEntries) as Value;
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, removeEmptyEntries(part)])) as Value;
}

/** Screens rely on a page's frame, and some pages outlive a restart: what has none must not get into the store. */
export async function cmsPageRequest({ path, query, ...call }: CmsPageOptions): Promise<CmsPage> {
  const page = await commerceRequest<CmsPage | null>({
    ...call,
    version: 'v3',
    cache: true,
    path: typeof path === 'string' ? `cmsPage/${path}` : ['cmsPage', ...path],
    query: { fields: 'OPTIMIZED', ...query },
  });
  if (!Array.isArray(page?.slots)) throw new TypeError('The answer is no page');
  const slots = toRecordList(removeEmptyEntries(page.slots)).map((slot) => ({
    ...slot,
    components: toRecordList(slot.components),
  }));
  return { ...page, slots };
}
