import type { CmsPage } from '@/features/content/state/cmsPage';
import { getDepartmentSlotIds } from '@/features/home/screens/departmentPageSlots';
import { sandbox } from '../../app';
import { catalogue } from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { createBrandCampaign } from '../../catalogue/generatedCampaigns';
import { getListing } from '../../catalogue/listing';
import { formatLowestPrice } from '../../catalogue/products';
import { shops } from '../../shops';
import { issueTokens } from '../../tokens';

const concepts = Object.values(shops).map(({ concept }) => concept);

async function requestCmsPage(concept: string, page: string): Promise<CmsPage> {
  const services = `/www.${concept}.example/kelvarashopscommercews/cache/v3/${concept}in/en`;
  const headers = { access_token: issueTokens().access_token };
  return (await sandbox.request(`${services}/cmsPage/${page}`, { headers })).json();
}
const requestHomePage = (concept: string, segments = '') =>
  requestCmsPage(concept, `uberhomepage/uberhome?${segments}`);

/** Returns the texts of all fields with this name, at any depth. */
function collectTexts(record: unknown, name: string): string[] {
  if (typeof record !== 'object' || !record) return [];
  return Object.entries(record).flatMap(([key, value]) =>
    key === name && typeof value === 'string' ? [value] : collectTexts(value, name),
  );
}

/** Matches a banner whose image shows the lowest price ("From ₹…"), and the link to its list of products. */
const PRICED_BANNER = /from\+(%E2%82%B9[^&"]+)[^"]*"}],"linkUrlText":"[^"]*","urlLink":"(\/c\/[^"]+)/gi;

/**
 * Follows a link and all its redirects. Returns the final status, and whether the last page is an empty product list.
 */
async function followLink(concept: string, link: string) {
  let path = link.startsWith('https://')
    ? link.slice('https:/'.length)
    : `/www.${concept}.example/in/en${link}`;
  const method = /\.(png|jpg)/.test(link) ? 'HEAD' : 'GET';
  for (;;) {
    const response = await sandbox.request(path, { method });
    const next = response.headers.get('Location');
    if (!next) return { status: response.status, isEmpty: (await response.text()).includes('Nothing for') };
    path = next;
  }
}

describe.each(concepts)('%s', (concept) => {
  test('department pages only have slots that the app shows', async () => {
    for (const { id } of catalogue[concept].departments) {
      const { slots = [] } = await requestCmsPage(concept, `getCmsPage?pageId=${id}departmentpage-v2`);
      const knownSlotIds = getDepartmentSlotIds(concept, 'in', 'department', id);
      expect(slots.length).toBeGreaterThan(5);
      expect(slots.filter(({ slotId = '' }) => !knownSlotIds.includes(slotId))).toEqual([]);
    }
  });

  const loadAllPages = () =>
    Promise.all([
      requestHomePage(concept),
      ...catalogue[concept].departments.map(({ id }) =>
        requestCmsPage(concept, `getCmsPage?pageId=${id}departmentpage-v2`),
      ),
      ...campaigns[concept].brands.map(({ name }) =>
        requestCmsPage(concept, createBrandCampaign(concept, name).path.slice(1)),
      ),
    ]);

  test('all links and images of the content pages work', async () => {
    const pages = await loadAllPages();
    // The app itself adds a link to the stores.
    const links = new Set([
      '/storelocator',
      ...collectTexts(pages, 'urlLink'),
      ...collectTexts(pages, 'url'),
    ]);
    expect(links.size).toBeGreaterThan(200);
    for (const link of links) {
      expect([link, await followLink(concept, link)]).toEqual([link, { status: 200, isEmpty: false }]);
    }
  });

  test('the "From ₹…" price on a banner is the lowest price in the list that the banner opens', async () => {
    const banners = [...JSON.stringify(await loadAllPages()).matchAll(PRICED_BANNER)];
    expect(banners.length).toBeGreaterThan(20);
    for (const [, price = '', link = ''] of banners) {
      const { products } = getListing(concept, new URL(link, 'https://shop.example'));
      expect([link, formatLowestPrice(products)]).toEqual([link, decodeURIComponent(price)]);
    }
  });
});

test.each([
  ['members', 'sg=MEMBERSHIP', 'Your Lumex prices are in'],
  ['shoppers in the south', 'geosegment=SOUTH', 'ships from Bengaluru'],
])('the home page has special content for %s', async (_, segments, text) => {
  expect(JSON.stringify(await requestHomePage('auralis'))).not.toContain(text);
  expect(JSON.stringify(await requestHomePage('auralis', segments))).toContain(text);
});
