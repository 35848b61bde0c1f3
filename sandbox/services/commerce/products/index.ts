/** Products, their reviews, and what else a product page asks for. */
import { type Context, Hono } from 'hono';
import type { BarcodeLookupResult } from '@/features/instore/state/scan';
import type { MembershipInfoRecord } from '@/features/loyalty/state/membership';
import type { ShippingReturn, Subscription } from '@/features/product/state/availability';
import type { ProductReferences } from '@/features/product/state/completeLook';
import type { SocialProof } from '@/features/product/state/productPage';
import type { ReviewRecord, ReviewsAnswer } from '@/features/product/state/reviews';
import type { BrandSizeInfo } from '@/features/product/state/sizes';
import { DELIVERY } from '../../../business/basket';
import { lookOf } from '../../../business/details';
import { buyerIn } from '../../../business/membership';
import { reviewsOf, vote, writeReview } from '../../../business/reviews';
import { measurementsOf } from '../../../business/sizes';
import { catalogue, findProduct, onePerStyle } from '../../../catalogue';
import { codeOnTag } from '../../../catalogue/barcodes';
import { type Product, productPath } from '../../../catalogue/products';
import { memberships } from '../../../catalogue/unlisted';
import { type Cart, findCart, world } from '../../../world';
import { membershipPoster } from '../../pictures';
import { type Asked, refusal } from '../answers';
import { priceRecord } from './price';
import { dynamicRecord, staticRecord } from './record';

type OfProduct = Context<Asked, '/:code'>;

/** For resources of one product that the shop sells. */
const of = (answer: (product: Product, c: OfProduct) => Response | Promise<Response>) => (c: OfProduct) => {
  const product = findProduct(c.req.param('code'));
  if (product?.concept !== c.var.concept) {
    return refusal(c, 404, 'UnknownIdentifierError', 'product.not.found');
  }
  return answer(product, c);
};

/** What completes its look, and which of that is in the cart. */
export function references(product: Product, cart?: Cart): ProductReferences {
  const inCart = new Set(cart?.entries.map(({ code }) => findProduct(code)));
  const look = lookOf(product, onePerStyle(catalogue[product.concept].products));
  return {
    productReferences: look.map((one) => ({
      target: {
        code: one.code,
        colorVariantCode: one.code,
        isProductAddedToCart: inCart.has(one),
        variants: one.sizes.map(({ code }) => ({
          code,
          isSelected: cart?.entries.some((entry) => entry.code === code),
        })),
      },
    })),
  };
}

const buyer = (c: OfProduct) => buyerIn(c.req.queries('sg'), c.var.concept, c.var.shopper);

function record(product: Product, c: OfProduct) {
  const { concept, shopper } = c.var;
  const options = c.req.query('options') ?? '';
  if (options === 'PRODUCT_REFERENCES') {
    const cart = findCart(concept, { guid: c.req.query('cartId'), owner: shopper });
    return c.json(references(product, cart));
  }
  if (options.startsWith('DYNAMIC')) return c.json(dynamicRecord(product, buyer(c), c.req.query('pincode')));
  const promotions = options === 'PROMOTIONS' && priceRecord(product, buyer(c));
  return c.json({ ...staticRecord(product), ...promotions });
}

const reviews = (product: Product, c: OfProduct) =>
  c.json<ReviewsAnswer>({
    reviews: reviewsOf(product).map(
      ({ id, title, text, stars, date, author, useful, notUseful }): ReviewRecord => ({
        id,
        headline: title,
        comment: text,
        rating: stars,
        date: date.toISOString(),
        principal: { name: author },
        reviewUsefulCount: useful,
        reviewNonUsefulCount: notUseful,
      }),
    ),
  });

function takeReview({ style }: Product, c: OfProduct) {
  if (!c.var.shopper) return refusal(c, 401, 'AccessDeniedError', 'Access is denied');
  const { rating, alias = '', comment = '', headline = '' } = c.req.query();
  if (!comment.trim() || !(Number(rating) >= 1))
    return refusal(c, 400, 'ValidationError', 'review.incomplete');
  writeReview({ style, stars: Number(rating), author: alias, title: headline, text: comment });
  return c.json({ status: 'success' }, 201);
}

function takeVote(c: Context<Asked>) {
  const { shopper } = c.var;
  const { reviewId = '', useful } = c.req.query();
  const product = findProduct(reviewId.split('-')[0] ?? '');
  if (!product || !reviewsOf(product).some(({ id }) => id === reviewId)) {
    return refusal(c, 404, 'UnknownIdentifierError', 'review.not.found');
  }
  // A guest is known by the token alone.
  vote(reviewId, shopper?.customerPK ?? c.req.header('access_token') ?? '', useful === 'true');
  return c.json({ status: 'success' });
}

function notify(_: Product, c: OfProduct) {
  const email = c.req.query('notifyEmail') ?? '';
  if (!/^[^\s@]+@[^\s@]+\.[a-z]{2,}$/i.test(email))
    return refusal(c, 400, 'ValidationError', 'pdp.notify.invalid');
  const code = c.req.param('code');
  world.waiting.set(code, (world.waiting.get(code) ?? new Set()).add(email));
  return c.json<Subscription>({ code: 'pdp.notify.subscribed', email });
}

const shippingAndReturn = (c: Context<Asked>) =>
  c.json<ShippingReturn>({
    shipping: {
      shippingHeaders: ['Shipping Type', 'Order Value', 'Shipping Charge'],
      shippingTypes: [
        ['Standard', `Less than ₹${DELIVERY.freeFrom}`, `₹${DELIVERY.price}`],
        ['Standard', `₹${DELIVERY.freeFrom} or more`, 'Free'],
      ],
    },
    returns: {
      returnSteps: [
        'Choose the order in your account',
        'Pack everything up',
        'Hand it over at the door',
        'Get your money back within five days',
      ],
    },
  });

/** The membership as the app offers it. */
const subscriptions = (c: Context<Asked>) => {
  const { concept } = c.var;
  return c.json<MembershipInfoRecord>({
    products: memberships
      .filter((one) => one.concept === concept)
      .map(({ code, name, price, brand }) => ({
        code,
        name,
        price: { value: price },
        manufacturer: brand,
        images: [{ url: membershipPoster(concept, price) }],
      })),
  });
};

function behindBarcode(c: Context<Asked, '/:barcode'>) {
  const product = findProduct(codeOnTag(c.req.param('barcode')) ?? '');
  return product?.concept === c.var.concept
    ? c.json<BarcodeLookupResult>({ url: productPath(product), code: product.code })
    : refusal(c, 404, 'UnknownIdentifierError', 'barcode.not.found');
}

export const products = new Hono<Asked>()
  .get('/subscriptions', subscriptions)
  .post('/updateReviewUsefullness', takeVote)
  .get('/recentlyViewedProducts', (c) => {
    const viewed = c.var.shopper ? world.viewed.get(`uid-${c.var.shopper.customerPK}`) : [];
    return c.json({ productDataList: viewed ?? [] });
  })
  .get('/barcode/:barcode', behindBarcode)
  .post('/outofstockNotifyEmail/:code', of(notify))
  .get('/:code/shippingAndReturn', shippingAndReturn)
  .get(
    '/:code/pricePromotionData',
    of((product, c) => c.json(priceRecord(product, buyer(c)))),
  )
  .get('/:code/reviews', of(reviews))
  .post('/:code/reviews', of(takeReview))
  .get('/:code', of(record));

export const socialProof = new Hono<Asked>().get(
  '/:code',
  of(({ rank, style }, c) => {
    const buyers = 12 + (Number(style) % 60);
    return c.json<SocialProof>({
      display: rank < 1,
      message: `${buyers} people bought this in the last two days`,
    });
  }),
);

export const measurements = new Hono<Asked>().get(
  '/:code',
  of((product, c) =>
    c.json<BrandSizeInfo>({
      sizeInfoMapDetails: measurementsOf(product).map(({ size, text }) => ({ key: size, value: text })),
    }),
  ),
);
