/**
 * Simulates the search service's recommendations, which are carousels of products. Each type of page has its own
 * carousels. The app finds a carousel by its title.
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
import { sandboxData } from '../../sandboxData';
import { toRecommendedProduct } from './documents';
import { findShopperByVisitorId, identifyShopByApiKey, type SearchEnv } from './searchRequests';

/** Products from which the carousels of a page are filled. */
interface CarouselSources {
  /** Products that the visitor viewed before, latest first. If there are none, the visitor's favourites. */
  viewedOrFavouriteProducts: readonly Product[];
  /** Products that the page shows: the product of a product page, or the contents of the basket. */
  pageProducts: readonly Product[];
  /** All products that can be recommended on the page, bestsellers first. */
  candidates: readonly Product[];
}

const hasSameSubCategory = (
  { categories: [, , subCategory] }: Product,
  { categories: [, , otherSubCategory] }: Product,
) => subCategory === otherSubCategory;

/** Returns the candidates that are in the same sub-category as one of the products. */
const findProductsOfSameSubCategories = (products: readonly Product[], { candidates }: CarouselSources) =>
  candidates.filter((candidate) => products.some((product) => hasSameSubCategory(product, candidate)));

/** Returns the candidates that are in other sub-categories than the page's products. */
const findProductsOfOtherSubCategories = ({ pageProducts, candidates }: CarouselSources) =>
  candidates.filter((candidate) => !pageProducts.some((product) => hasSameSubCategory(product, candidate)));

const sortNewestFirst = (products: readonly Product[]) => products.toSorted((a, b) => a.age - b.age);

type Carousel = readonly [title: string, getProducts: (sources: CarouselSources) => readonly Product[]];

const CAROUSELS_BY_PAGE_TYPE: Readonly<Record<string, readonly Carousel[]>> = {
  HOME: [
    ['Recently viewed', ({ viewedOrFavouriteProducts }) => viewedOrFavouriteProducts],
    [
      'Top picks for you',
      (sources) => [
        ...findProductsOfSameSubCategories(sources.viewedOrFavouriteProducts, sources),
        ...sortNewestFirst(sources.candidates),
      ],
    ],
    ['Best Sellers', ({ candidates }) => candidates],
  ],
  CATEGORY: [
    ['Top sellers', ({ candidates }) => candidates],
    ['Frequently bought together', ({ candidates }) => candidates],
  ],
  PRODUCT: [
    ['Recently Viewed', ({ viewedOrFavouriteProducts }) => viewedOrFavouriteProducts],
    ['You may also like', (sources) => findProductsOfSameSubCategories(sources.pageProducts, sources)],
    ['Customer also viewed', findProductsOfOtherSubCategories],
  ],
  CART: [['Frequently bought together', findProductsOfOtherSubCategories]],
};
const MAX_PRODUCTS_PER_CAROUSEL = 12;

/** Returns the products that the home page or a department page already shows in the backend's content blocks. */
function getProductsInContentBlocks(concept: ConceptKey, pageType: string, department?: Category) {
  if (pageType === 'HOME') return chooseHomeBrandProducts(concept);
  if (pageType !== 'CATEGORY' || !department) return [];
  const { discounted, byCategory } = chooseDepartmentProducts(concept, department);
  return [discounted, ...byCategory].flat();
}

/**
 * Finds the products from which the carousels of a page can choose. The request contains the visitor's ID (`uid`), and
 * the page's products (`id`) or department (`catlevel1Name`).
 */
function getCarouselSources(c: Context<SearchEnv>, pageType: string): CarouselSources {
  const { concept } = c.var.shop;
  const findProducts = (codes: readonly string[]) =>
    codes.flatMap((code) => findProduct(code) ?? []).filter((product) => product.concept === concept);
  const visitorId = c.req.query('uid') ?? '';
  const favourites = findShopperByVisitorId(visitorId)?.wishlist ?? [];
  const pageProducts = findProducts(c.req.queries('id') ?? []);
  const [firstProduct] = pageProducts;
  const [productDepartment] = firstProduct?.categories ?? [];
  const department = findCategory(concept, c.req.query('catlevel1Name') ?? '') ?? productDepartment;

  const products = department ? getProductsIn(concept, department) : catalogue[concept].products;
  const shownProducts = getProductsInContentBlocks(concept, pageType, department);
  const shownStyles = new Set(shownProducts.map(({ style }) => style));
  return {
    viewedOrFavouriteProducts: findProducts(sandboxData.viewedProducts.get(visitorId) ?? favourites),
    pageProducts,
    // Don't recommend products that the page already shows.
    candidates: products.filter(({ style }) => !shownStyles.has(style)),
  };
}

export const recommendations = new Hono<SearchEnv>().get(
  '/v3.0/:key/:site/recommendation',
  identifyShopByApiKey,
  (c) => {
    const pageType = c.req.query('pageType') ?? '';
    const sources = getCarouselSources(c, pageType);
    const carousels = CAROUSELS_BY_PAGE_TYPE[pageType] ?? [];
    const filledCarousels = fillCarousels(
      carousels.map(([, getProducts]) => getProducts(sources)),
      MAX_PRODUCTS_PER_CAROUSEL,
      sources.pageProducts,
    );
    const widgets = carousels.map(([title], index) => ({
      widgetTitle: title,
      widgetId: `widget${index + 1}`,
      recommendations: filledCarousels[index]?.map(toRecommendedProduct),
    }));
    return c.json<RecommendationsResponse>({ response: { widgets } });
  },
);
