/**
 * Simulates the recommendations of the search service: carousels with products for each type of page. The app finds a
 * carousel by its title.
 */
import { type Context, Hono } from 'hono';
import type { ConceptKey } from '@/config/settings';
import type { RecommendationsResponse } from '@/features/catalogue/state/recommendations';
import { catalogue, findCategory, findProduct, getProductsIn } from '../../catalogue';
import {
  chooseDepartmentProducts,
  chooseHomeBrandProducts,
  fillCarousels,
} from '../../catalogue/carouselProducts';
import type { Category, Product } from '../../catalogue/products';
import { world } from '../../world';
import { toRecommendedProduct } from './documents';
import { findShopperByVisitorId, requireApiKey, type SearchEnv } from './searchRequests';

interface PageVisit {
  /** Products that the visitor viewed before, newest first. */
  viewed: readonly Product[];
  /** Products that the page is about: the product of a product page, or the contents of the basket. */
  current: readonly Product[];
  /** All products that can be recommended on the page, bestsellers first. */
  candidates: readonly Product[];
}

const hasSameKind = (a: Product, b: Product) => a.categories[2] === b.categories[2];

const findSimilar = (products: readonly Product[], { candidates }: PageVisit) =>
  candidates.filter((candidate) => products.some((product) => hasSameKind(product, candidate)));

const findOtherKinds = ({ current, candidates }: PageVisit) =>
  candidates.filter((candidate) => !current.some((product) => hasSameKind(product, candidate)));

const sortByNewest = ({ candidates }: PageVisit) => candidates.toSorted((a, b) => a.age - b.age);

type Carousel = readonly [title: string, getProducts: (visit: PageVisit) => readonly Product[]];

const CAROUSELS_BY_PAGE_TYPE: Readonly<Record<string, readonly Carousel[]>> = {
  HOME: [
    ['Recently viewed', ({ viewed }) => viewed],
    ['Top picks for you', (visit) => [...findSimilar(visit.viewed, visit), ...sortByNewest(visit)]],
    ['Best Sellers', ({ candidates }) => candidates],
  ],
  CATEGORY: [
    ['Top sellers', ({ candidates }) => candidates],
    ['Frequently bought together', ({ candidates }) => candidates],
  ],
  PRODUCT: [
    ['Recently Viewed', ({ viewed }) => viewed],
    ['You may also like', (visit) => findSimilar(visit.current, visit)],
    ['Customer also viewed', findOtherKinds],
  ],
  CART: [['Frequently bought together', findOtherKinds]],
};
const MAX_PRODUCTS_PER_CAROUSEL = 12;

/** Returns the products that the backend's content blocks already show on a home or department page. */
function getProductsInContentBlocks(concept: ConceptKey, pageType: string, department?: Category) {
  if (pageType === 'HOME') return chooseHomeBrandProducts(concept);
  if (pageType !== 'CATEGORY' || !department) return [];
  const { discounted, byCategory } = chooseDepartmentProducts(concept, department);
  return [discounted, ...byCategory].flat();
}

function getPageVisit(c: Context<SearchEnv>, pageType: string): PageVisit {
  const { concept } = c.var.shop;
  const findProducts = (codes: readonly string[]) =>
    codes.flatMap((code) => findProduct(code) ?? []).filter((product) => product.concept === concept);
  const visitorId = c.req.query('uid') ?? '';
  const favourites = findShopperByVisitorId(visitorId)?.wishlist ?? [];
  const current = findProducts(c.req.queries('id') ?? []);
  const department = findCategory(concept, c.req.query('catlevel1Name') ?? '') ?? current[0]?.categories[0];

  const products = department ? getProductsIn(concept, department) : catalogue[concept].products;
  const shownProducts = getProductsInContentBlocks(concept, pageType, department);
  const shownStyles = new Set(shownProducts.map(({ style }) => style));
  return {
    // Shoppers who haven't viewed anything yet see their favourites instead.
    viewed: findProducts(world.viewedProducts.get(visitorId) ?? favourites),
    current,
    candidates: products.filter(({ style }) => !shownStyles.has(style)),
  };
}

export const recommendations = new Hono<SearchEnv>().get(
  '/v3.0/:key/:site/recommendation',
  requireApiKey,
  (c) => {
    const pageType = c.req.query('pageType') ?? '';
    const visit = getPageVisit(c, pageType);
    const carousels = CAROUSELS_BY_PAGE_TYPE[pageType] ?? [];
    const productsByCarousel = carousels.map(([, getProducts]) => getProducts(visit));
    const distributedProducts = fillCarousels(productsByCarousel, MAX_PRODUCTS_PER_CAROUSEL, visit.current);
    const widgets = distributedProducts.map((products, index) => ({
      widgetTitle: carousels[index]?.[0],
      widgetId: `widget${index + 1}`,
      recommendations: products.map(toRecommendedProduct),
    }));
    return c.json<RecommendationsResponse>({ response: { widgets } });
  },
);
