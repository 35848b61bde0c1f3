/** The search service's recommendations: for each kind of page some rails, which the app finds by their titles. */
import { type Context, Hono } from 'hono';
import type { RecommendationsAnswer } from '@/features/catalogue/state/recommendations';
import { catalogue, findCategory, findProduct, onePerStyle, productsIn } from '../../catalogue';
import type { Product } from '../../catalogue/products';
import { world } from '../../world';
import { recommendationOf } from './documents';
import { type Asked, ofShop } from './keys';

interface Visit {
  /** What this visitor looked at, newest first. */
  viewed: readonly Product[];
  /** On the product page or in the basket. */
  shown: readonly Product[];
  /** All that could be recommended there, bestsellers first. */
  sold: readonly Product[];
}

const like = (products: readonly Product[]) =>
  products.flatMap(({ concept, categories }) => productsIn(concept, categories[2]));

const unlike = ({ shown, sold }: Visit) =>
  sold.filter(({ categories }) => shown.every((one) => one.categories[2] !== categories[2]));

type Rail = readonly [title: string, products: (visit: Visit) => readonly Product[]];

const RAILS: Readonly<Record<string, readonly Rail[]>> = {
  HOME: [
    ['Recently viewed', ({ viewed }) => viewed],
    ['Top picks for you', ({ viewed, sold }) => [...like(viewed), ...sold]],
    ['Best Sellers', ({ sold }) => sold],
  ],
  CATEGORY: [
    ['Top sellers', ({ sold }) => sold],
    ['Frequently bought together', ({ sold }) => sold.toReversed()],
  ],
  PRODUCT: [
    ['You may also like', ({ shown }) => like(shown)],
    ['Customer also viewed', unlike],
    ['Recently Viewed', ({ viewed }) => viewed],
  ],
  CART: [['Frequently bought together', unlike]],
};
const MOST = 12;

function visitOf(c: Context<Asked>): Visit {
  const { concept } = c.var.shop;
  const productsWith = (codes: readonly string[]) =>
    codes.flatMap((code) => findProduct(code) ?? []).filter((product) => product.concept === concept);
  const uid = c.req.query('uid') ?? '';
  const favourites = world.shoppers.find(({ customerPK }) => uid === `uid-${customerPK}`)?.wishlist ?? [];
  const shown = productsWith(c.req.queries('id') ?? []);
  const department = findCategory(concept, c.req.query('catlevel1Name') ?? '') ?? shown[0]?.categories[0];
  return {
    viewed: productsWith([...(world.viewed.get(uid) ?? []), ...favourites]),
    shown,
    sold: department ? productsIn(concept, department) : catalogue[concept].products,
  };
}

export const recommendations = new Hono<Asked>().get('/v3.0/:key/:site/recommendation', ofShop, (c) => {
  const visit = visitOf(c);
  const widgets = (RAILS[c.req.query('pageType') ?? ''] ?? []).map(([widgetTitle, products], at) => {
    const offered = products(visit).filter(({ style }) => visit.shown.every((one) => one.style !== style));
    return {
      widgetTitle,
      widgetId: `widget${at + 1}`,
      recommendations: onePerStyle(offered).slice(0, MOST).map(recommendationOf),
    };
  });
  return c.json<RecommendationsAnswer>({ response: { widgets } });
});
