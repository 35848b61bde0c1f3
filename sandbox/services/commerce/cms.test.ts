import type { CmsPage } from '@/features/content/state/cmsPage';
import { getDepartmentSlotIds } from '@/features/home/screens/departmentPageSlots';
import { sandbox } from '../../app';
import { catalogue } from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { list } from '../../catalogue/listing';
import { lowestPrice } from '../../catalogue/products';
import { ofBrand } from '../../catalogue/showcase';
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

/** The texts of all members with that name, however deep. */
function collectTexts(record: unknown, name: string): string[] {
  if (typeof record !== 'object' || !record) return [];
  return Object.entries(record).flatMap(([key, value]) =>
    key === name && typeof value === 'string' ? [value] : collectTexts(value, name),
  );
}

/** A banner whose picture names the lowest price, and the list behind it. */
const PRICED_BANNER = /from\+(%E2%82%B9[^&"]+)[^"]*"}],"linkUrlText":"[^"]*","urlLink":"(\/c\/[^"]+)/gi;

/** What a shopper who follows the link gets to see. */
async function followLink(concept: string, link: string) {
  let place = link.startsWith('https://')
    ? link.slice('https:/'.length)
    : `/www.${concept}.example/in/en${link}`;
  const method = /\.(png|jpg)/.test(link) ? 'HEAD' : 'GET';
  for (;;) {
    const answer = await sandbox.request(place, { method });
    const next = answer.headers.get('Location');
    if (!next) return { status: answer.status, isEmpty: (await answer.text()).includes('Nothing for') };
    place = next;
  }
}

describe.each(concepts)('%s', (concept) => {
  test('each department has something in the slots that the app shows', async () => {
    for (const { id } of catalogue[concept].departments) {
      const { slots = [] } = await requestCmsPage(concept, `getCmsPage?pageId=${id}departmentpage-v2`);
      const shown = getDepartmentSlotIds(concept, 'in', 'department', id);
      expect(slots.length).toBeGreaterThan(5);
      expect(slots.filter(({ slotId = '' }) => !shown.includes(slotId))).toEqual([]);
    }
  });

  const readAll = () =>
    Promise.all([
      requestHomePage(concept),
      ...catalogue[concept].departments.map(({ id }) =>
        requestCmsPage(concept, `getCmsPage?pageId=${id}departmentpage-v2`),
      ),
      ...campaigns[concept].brands.map(({ name }) =>
        requestCmsPage(concept, ofBrand(concept, name).path.slice(1)),
      ),
    ]);

  test('every link and picture leads somewhere', async () => {
    const pages = await readAll();
    // The app adds one of its own.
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

  test('nothing behind a banner costs less than its picture says', async () => {
    const banners = [...JSON.stringify(await readAll()).matchAll(PRICED_BANNER)];
    expect(banners.length).toBeGreaterThan(20);
    for (const [, price = '', link = ''] of banners) {
      const { products } = list(concept, new URL(link, 'https://shop.example'));
      expect([link, lowestPrice(products)]).toEqual([link, decodeURIComponent(price)]);
    }
  });
});

test.each([
  ['a member', 'sg=MEMBERSHIP', 'Your Lumex prices are in'],
  ['someone in the south', 'geosegment=SOUTH', 'ships from Bengaluru'],
])('%s has a home page of their own', async (_, segments, text) => {
  expect(JSON.stringify(await requestHomePage('auralis'))).not.toContain(text);
  expect(JSON.stringify(await requestHomePage('auralis', segments))).toContain(text);
});
