/** Sends the content pages (CMS), the tree of departments and categories, and the texts about the membership. */
import { type Context, Hono } from 'hono';
import type { CmsPage } from '@/features/content/state/cmsPage';
import type { DepartmentLink, Category as TreeOfCategory } from '@/features/home/state/departments';
import type { MembershipStaticTextRecord } from '@/features/loyalty/state/membership';
import type { ListingCategory } from '@/features/search/state/listing';
import { catalogue, findCategory, findRepresentativeProduct } from '../../catalogue';
import { findBrandBySlug } from '../../catalogue/generatedCampaigns';
import type { Category } from '../../catalogue/products';
import { findShopByHost, type Shop, shops } from '../../shops';
import { getDrawingUrl } from '../images';
import { getCategoryPath } from '../webShop/paths';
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

/**
 * Creates the page with this ID, such as "auralisin-PrelandingPage" or "womendepartmentpage-v2". Returns undefined if
 * the ID is unknown.
 */
function createPageById(shop: Shop, pageId: string) {
  const idWithoutShop = pageId.replace(`${shop.concept}in-`, '');
  if (idWithoutShop === 'PrelandingPage') return createCategoryTabs(shop);
  if (idWithoutShop === 'emptySearchPage') return createEmptySearchPage(shop);
  const department = findDepartment(shop, pageId.replace(/departmentpage-v2$/, ''));
  return department && createDepartmentPage(shop, department);
}

/**
 * Creates the link to a department or category. Its URL includes the country and language (`/in/en`), because the app
 * opens the URL unchanged.
 */
const toCategoryLink = ({ concept }: Shop, category: Category): DepartmentLink => ({
  title: category.title,
  url: `/in/en${getCategoryPath(category)}`,
  image: findRepresentativeProduct(concept, category)?.imageUrls[0],
});

export const cms = new Hono<CommerceEnv & { Variables: { shop: Shop } }>()
  .use(async (c, next) => {
    c.set('shop', shops[c.var.concept]);
    await next();
  })
  .get('/uberhomepage/uberhome', (c) =>
    sendPage(c, createHomePage(c.var.shop, c.req.queries('sg') ?? [], c.req.query('geosegment'))),
  )
  .get('/getCmsPage', (c) => sendPage(c, createPageById(c.var.shop, c.req.query('pageId') ?? '')))
  .post('/', (c) => sendPage(c, createPageById(c.var.shop, c.req.query('pageId') ?? '')))
  .get('/sis/:slug{.+}', (c) => {
    const { shop } = c.var;
    const brand = findBrandBySlug(shop.concept, c.req.param('slug'));
    return sendPage(c, brand ? createBrandPage(shop, brand) : undefined);
  })
  .get('/shop/:department', (c) => {
    const department = findDepartment(c.var.shop, c.req.param('department'));
    return sendPage(c, department && createCategoryTabContent(c.var.shop, department));
  })
  .get('/getDepartment', (c) => {
    const { shop } = c.var;
    const { departments } = catalogue[shop.concept];
    return c.json<{ departments: DepartmentLink[]; categories: TreeOfCategory[] }>({
      departments: departments.map((department) => toCategoryLink(shop, department)),
      categories: departments.map((department) => ({
        ...toCategoryLink(shop, department),
        subCategories: department.children
          .flatMap(({ children }) => children)
          .map((category) => toCategoryLink(shop, category)),
      })),
    });
  })
  .get('/getMetaInfo', (c) => {
    const { name } = c.var.shop;
    return c.json({ title: `${name} online`, description: `Everything that ${name} sells, at your door.` });
  });

/** Sends the categories of the web shop's navigation bar. The app requests them without an access token. */
export function sendNavigation(c: Context) {
  const shop = findShopByHost(new URL(c.req.url).host);
  if (!shop) return c.notFound();
  const toNavigationNode = (category: Category): object => ({
    nodeId: category.id,
    title: category.title,
    link: { linkName: category.title, name: category.title, url: toCategoryLink(shop, category).url },
    childNavigationNodes: category.children.map(toNavigationNode),
  });
  const navNodes = catalogue[shop.concept].departments.map(toNavigationNode);
  const navigationBar = { type: 'KVNNavigationBarCollectionComponent', homeMainNavNodes: { navNodes } };
  return c.json({ slots: [{ slotId: 'NavigationBarV2Slot', components: [navigationBar] }] });
}

/**
 * Functions that create the HTML texts about a shop's membership. The app requests the texts by these component IDs.
 */
const MEMBERSHIP_TEXTS: { readonly [id: string]: (shop: Shop) => string } = {
  ATP: ({ name, membershipName }) =>
    `<p><b>${membershipName}</b> is for everyone who often shops at ${name}.</p><ul><li>Lower prices on thousands of products</li><li>Free delivery of every parcel</li><li>Early access to sales</li></ul><p><img src="${getDrawingUrl(['memberCard', 'multicolour'])}" width="96" height="96" alt=""></p><table><tr><td>Delivery</td><td>Free</td></tr><tr><td>Orders</td><td>Unlimited</td></tr></table><p>See <a href="/in/en/search?q=*">your prices</a>.</p>`,
  TNC: ({ membershipName }) =>
    `<ul><li>${membershipName} starts with the order in which you buy it, and lasts for a year.</li><li>It can't be returned, exchanged or transferred.</li><li>It doesn't renew automatically.</li></ul>`,
};

/** Sends the description or the terms of the shop's membership. The app requests them without an access token. */
export function sendMembershipText(c: Context) {
  const shop = findShopByHost(new URL(c.req.url).host);
  const componentId = c.req.query('componentId') ?? '';
  const createText = shop?.membershipName && MEMBERSHIP_TEXTS[componentId];
  if (!createText) return sendError(c, 404, 'UnknownIdentifierError', 'There is no such text');
  return c.json<MembershipStaticTextRecord>({ componentId, content: createText(shop) });
}

/** Sends a category's name, and the format of the product images in its list. */
export function sendCategoryDetails(c: Context) {
  const shop = findShopByHost(new URL(c.req.url).host);
  const category = shop && findCategory(shop.concept, c.req.query('categoryId') ?? '');
  if (!category) return sendError(c, 404, 'UnknownIdentifierError', 'There is no such category');
  return c.json<ListingCategory>({
    name: category.title,
    imageFormat: shop.hasPortraitImages ? 'PORTRAIT' : 'SQUARE',
  });
}
