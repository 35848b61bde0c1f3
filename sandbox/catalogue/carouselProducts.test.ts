import type { RecommendationsResponse } from '@/features/catalogue/state/recommendations';
import type { CmsPage } from '@/features/content/state/cmsPage';
import { settings } from '../../settings/sandbox';
import { sandbox } from '../app';
import { shops } from '../shops';
import { issueTokens } from '../tokens';
import { catalogue, findProduct } from '.';

const headers = { access_token: issueTokens().access_token };
const get = async <Answer>(url: string) => (await (await sandbox.request(url, { headers })).json()) as Answer;

test.each(Object.values(shops))(
  'no page of $name shows the same product in two carousels',
  async ({ concept }) => {
    const { ubdAK, ubdSK } = settings.serviceKeys.prod[concept].unbxd;
    const pageUrl = `/www.${concept}.example/kelvarashopscommercews/cache/v3/${concept}in/en/cmsPage`;
    const recommendationsUrl = `/${settings.recommendationHosts.global}/v3.0/${ubdAK}/${ubdSK}/recommendation?pageType=`;
    const departments = catalogue[concept].departments.map(({ id }) => [
      `getCmsPage?pageId=${id}departmentpage-v2`,
      `CATEGORY&catlevel1Name=${id}`,
    ]);
    for (const [page, pageType] of [['uberhomepage/uberhome', 'HOME'], ...departments]) {
      const { slots = [] } = await get<CmsPage>(`${pageUrl}/${page}`);
      const { response } = await get<RecommendationsResponse>(recommendationsUrl + pageType);
      const codes = [
        ...slots.flatMap(({ components = [] }) =>
          components.flatMap(({ products = [] }) => products.map(({ code }) => code)),
        ),
        ...(response?.widgets ?? []).flatMap(({ recommendations = [] }) =>
          recommendations.map(({ productCode }) => productCode),
        ),
      ];
      const names = codes.map((code = '') => findProduct(code)?.name);
      expect(names.length).toBeGreaterThan(3);
      expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
    }
  },
);
