/** The content service. */
import { type Context, Hono } from 'hono';
import type { CmsPage } from '@/features/content/state/cmsPage';
import type { TreeEntry, Category as TreeOfCategory } from '@/features/home/state/departments';
import type { MembershipStaticTextRecord } from '@/features/loyalty/state/membership';
import type { ListingCategory } from '@/features/search/state/listing';
import { catalogue, emblemOf, findCategory } from '../../catalogue';
import type { Category } from '../../catalogue/products';
import { findBrand } from '../../catalogue/showcase';
import { type Shop, shopAt, shops } from '../../shops';
import { getDrawingUrl } from '../pictures';
import { createHomePage } from './cmsHome';
import {
  createBrandPage,
  createCategoryTabContent,
  createCategoryTabs,
  createDepartmentPage,
  createEmptySearchPage,
} from './cmsPages';
import { type CommerceEnv, sendError } from './http';

const sendPage = (c: Context, page: CmsPage | undefined) =>
  page ? c.json(page) : sendError(c, 404, 'UnknownIdentifierError', 'There is no such page');

const findDepartment = ({ concept }: Shop, id: string) =>
  catalogue[concept].departments.find((department) => department.id === id);

function findPage(shop: Shop, id: string) {
  const ofShop = id.replace(`${shop.concept}in-`, '');
  if (ofShop === 'PrelandingPage') return createCategoryTabs(shop);
  if (ofShop === 'emptySearchPage') return createEmptySearchPage(shop);
  const department = findDepartment(shop, id.replace(/departmentpage-v2$/, ''));
  return department && createDepartmentPage(shop, department);
}

/** Paths of the tree are opened as they are. */
const toTreeEntry = ({ concept }: Shop, category: Category): TreeEntry => ({
  title: category.title,
  url: `/in/en/${category.id.includes('-') ? 'c' : 'department'}/${category.id}`,
  image: emblemOf(concept, category)?.pictures[0],
});

export const cms = new Hono<CommerceEnv & { Variables: { shop: Shop } }>()
  .use(async (c, next) => {
    c.set('shop', shops[c.var.concept]);
    await next();
  })
  .get('/uberhomepage/uberhome', (c) =>
    sendPage(c, createHomePage(c.var.shop, c.req.queries('sg') ?? [], c.req.query('geosegment'))),
  )
  .get('/getCmsPage', (c) => sendPage(c, findPage(c.var.shop, c.req.query('pageId') ?? '')))
  .post('/', (c) => sendPage(c, findPage(c.var.shop, c.req.query('pageId') ?? '')))
  .get('/sis/:slug{.+}', (c) => {
    const { shop } = c.var;
    const brand = findBrand(shop.concept, c.req.param('slug'));
    return sendPage(c, brand ? createBrandPage(shop, brand) : undefined);
  })
  .get('/shop/:department', (c) => {
    const department = findDepartment(c.var.shop, c.req.param('department'));
    return sendPage(c, department && createCategoryTabContent(c.var.shop, department));
  })
  .get('/getDepartment', (c) => {
    const { shop } = c.var;
    const { departments } = catalogue[shop.concept];
    return c.json<{ departments: TreeEntry[]; categories: TreeOfCategory[] }>({
      departments: departments.map((department) => toTreeEntry(shop, department)),
      categories: departments.map((department) => ({
        ...toTreeEntry(shop, department),
        subCategories: department.children
          .flatMap(({ children }) => children)
          .map((category) => toTreeEntry(shop, category)),
      })),
    });
  })
  .get('/getMetaInfo', (c) => {
    const { name } = c.var.shop;
    return c.json({ title: `${name} online`, description: `Everything that ${name} sells, at your door.` });
  });

/** The frame of the web shop. It is asked for without a token. */
export function sendNavigation(c: Context) {
  const shop = shopAt(new URL(c.req.url).host);
  if (!shop) return c.notFound();
  const nodeOf = (category: Category): object => ({
    nodeId: category.id,
    title: category.title,
    link: { linkName: category.title, name: category.title, url: toTreeEntry(shop, category).url },
    childNavigationNodes: category.children.map(nodeOf),
  });
  const navNodes = catalogue[shop.concept].departments.map(nodeOf);
  const bar = { type: 'KVNNavigationBarCollectionComponent', homeMainNavNodes: { navNodes } };
  return c.json({ slots: [{ slotId: 'NavigationBarV2Slot', components: [bar] }] });
}

const MEMBERSHIP_TEXTS: { readonly [id: string]: (shop: Shop) => string } = {
  ATP: ({ name, programme }) =>
    `<p><b>${programme}</b> is for everyone who shops at ${name} more than now and then.</p><ul><li>Lower prices on thousands of products</li><li>Free delivery of every parcel</li><li>Sales open to you a day early</li></ul><p><img src="${getDrawingUrl(['memberCard', 'multicolour'])}" width="96" height="96" alt=""></p><table><tr><td>Delivery</td><td>Free</td></tr><tr><td>Orders a year</td><td>As many as you like</td></tr></table><p>See <a href="/in/en/search?q=*">what is cheaper for you</a>.</p>`,
  TNC: ({ programme }) =>
    `<ul><li>${programme} begins with the order that it is bought with, and lasts for a year.</li><li>It can't be returned, exchanged or given to somebody else.</li><li>It never renews itself.</li></ul>`,
};

/** What the membership is about. Asked for without a token, too. */
export function sendMembershipText(c: Context) {
  const shop = shopAt(new URL(c.req.url).host);
  const componentId = c.req.query('componentId') ?? '';
  const text = shop?.programme && MEMBERSHIP_TEXTS[componentId];
  if (!text) return sendError(c, 404, 'UnknownIdentifierError', 'There is no such text');
  return c.json<MembershipStaticTextRecord>({ componentId, content: text(shop) });
}

/** How the listing of a category looks. */
export function categoryData(c: Context) {
  const shop = shopAt(new URL(c.req.url).host);
  const category = shop && findCategory(shop.concept, c.req.query('categoryId') ?? '');
  if (!category) return sendError(c, 404, 'UnknownIdentifierError', 'There is no such category');
  return c.json<ListingCategory>({
    name: category.title,
    imageFormat: shop.upright ? 'PORTRAIT' : 'SQUARE',
  });
}
