/** Handles the requests of the product page: product data, prices, reviews and stock alerts. */
import { type Context, Hono } from 'hono';
import type { BarcodeLookupResult } from '@/features/instore/state/barcodeLookup';
import type { MembershipInfoRecord } from '@/features/loyalty/state/membership';
import type { ShippingReturnPolicy, Subscription } from '@/features/product/state/availability';
import type { ProductReferences } from '@/features/product/state/completeLook';
import type { SocialProof } from '@/features/product/state/productPage';
import type { ReviewRecord, ReviewsResponse } from '@/features/product/state/reviews';
import type { BrandSizeInfo } from '@/features/product/state/sizes';
import { DELIVERY_CHARGES } from '../../../business/basket';
import { addMembershipFromSegments } from '../../../business/membership';
import { findMatchingProducts } from '../../../business/productDetails';
import { addReview, getReviews, setReviewVote } from '../../../business/reviews';
import { describeSizes } from '../../../business/sizeGuides';
import { catalogue, findProduct, keepOnePerStyle } from '../../../catalogue';
import { getSizeCodeFromBarcode } from '../../../catalogue/barcodes';
import { getProductPath, type Product } from '../../../catalogue/products';
import { memberships } from '../../../catalogue/unlisted';
import { type Cart, findCart, sandboxData } from '../../../sandboxData';
import { getMembershipBannerUrl } from '../../images';
import { type CommerceEnv, sendError } from '../http';
import { toPriceRecord } from './price';
import { toPriceAndStockRecord, toProductDetailsRecord } from './productRecord';

type ProductContext = Context<CommerceEnv, '/:code'>;

/** Passes the product whose code is in the path to the handler. Products of the other shops count as not found. */
const withProduct =
  (handle: (product: Product, c: ProductContext) => Response | Promise<Response>) => (c: ProductContext) => {
    const product = findProduct(c.req.param('code'));
    if (product?.concept !== c.var.concept) {
      return sendError(c, 404, 'UnknownIdentifierError', 'product.not.found');
    }
    return handle(product, c);
  };

/** Returns the products that complete the look of a product. Marks those that are already in the cart. */
export function toCompleteLookRecord(product: Product, cart?: Cart): ProductReferences {
  const productsInCart = new Set(cart?.entries.map(({ code }) => findProduct(code)));
  const lookProducts = findMatchingProducts(product, keepOnePerStyle(catalogue[product.concept].products));
  return {
    productReferences: lookProducts.map((lookProduct) => ({
      target: {
        code: lookProduct.code,
        colorVariantCode: lookProduct.code,
        isProductAddedToCart: productsInCart.has(lookProduct),
        variants: lookProduct.sizes.map(({ code }) => ({
          code,
          isSelected: cart?.entries.some((entry) => entry.code === code),
        })),
      },
    })),
  };
}

/**
 * Returns the shopper with all memberships that lower their prices. These include a membership that is still in the
 * basket, which the app reports as a segment of the shopper (`sg`).
 */
const getBuyer = (c: ProductContext) =>
  addMembershipFromSegments(c.req.queries('sg'), c.var.concept, c.var.shopper);

/** Sends the part of the product's data that the request's `options` name. */
function sendProduct(product: Product, c: ProductContext) {
  const { concept, shopper } = c.var;
  const options = c.req.query('options') ?? '';
  if (options === 'PRODUCT_REFERENCES') {
    const cart = findCart(concept, { guestCartGuid: c.req.query('cartId'), owner: shopper });
    return c.json(toCompleteLookRecord(product, cart));
  }
  // The app sends "DYNAMIC_OPTIMIZED" to request only what changes often: the price and the stock.
  const requestsPriceAndStock = options.startsWith('DYNAMIC');
  if (requestsPriceAndStock) {
    return c.json(toPriceAndStockRecord(product, getBuyer(c), c.req.query('pincode')));
  }
  const promotions = options === 'PROMOTIONS' && toPriceRecord(product, getBuyer(c));
  return c.json({ ...toProductDetailsRecord(product), ...promotions });
}

const sendReviews = (product: Product, c: ProductContext) =>
  c.json<ReviewsResponse>({
    reviews: getReviews(product).map(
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

function saveReview({ style }: Product, c: ProductContext) {
  if (!c.var.shopper) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
  const { rating, alias = '', comment = '', headline = '' } = c.req.query();
  const isComplete = comment.trim() && Number(rating) >= 1;
  if (!isComplete) return sendError(c, 400, 'ValidationError', 'review.incomplete');
  addReview({ style, stars: Number(rating), author: alias, title: headline, text: comment });
  return c.json({ status: 'success' }, 201);
}

/** Saves whether the shopper found a review useful. */
function saveReviewVote(c: Context<CommerceEnv>) {
  const { shopper } = c.var;
  const { reviewId = '', useful } = c.req.query();
  // A review's ID begins with a style code, because all colours of a style share their reviews.
  const [style = ''] = reviewId.split('-');
  const product = findProduct(style);
  const hasReview = product && getReviews(product).some(({ id }) => id === reviewId);
  if (!hasReview) {
    return sendError(c, 404, 'UnknownIdentifierError', 'review.not.found');
  }
  // Each shopper has one vote for each review. Guests have no ID, so their access token identifies them.
  const voterId = shopper?.customerPK ?? c.req.header('access_token') ?? '';
  setReviewVote(reviewId, voterId, useful === 'true');
  return c.json({ status: 'success' });
}

/** Saves the email address of a shopper who wants to know when the product is available again. */
function subscribeToStockAlert(_: Product, c: ProductContext) {
  const email = c.req.query('notifyEmail') ?? '';
  const isValidEmail = /^[^\s@]+@[^\s@]+\.[a-z]{2,}$/i.test(email);
  if (!isValidEmail) return sendError(c, 400, 'ValidationError', 'pdp.notify.invalid');
  const code = c.req.param('code');
  sandboxData.stockAlerts.set(code, (sandboxData.stockAlerts.get(code) ?? new Set()).add(email));
  return c.json<Subscription>({ code: 'pdp.notify.subscribed', email });
}

const sendShippingAndReturns = (c: Context<CommerceEnv>) =>
  c.json<ShippingReturnPolicy>({
    shipping: {
      shippingHeaders: ['Shipping Type', 'Order Value', 'Shipping Charge'],
      shippingTypes: [
        ['Standard', `Less than ₹${DELIVERY_CHARGES.freeFrom}`, `₹${DELIVERY_CHARGES.parcel}`],
        ['Standard', `₹${DELIVERY_CHARGES.freeFrom} or more`, 'Free'],
      ],
    },
    returns: {
      returnSteps: [
        'Choose the order in your account',
        'Pack the products',
        'Give the parcel to our courier',
        'Get your money back within five days',
      ],
    },
  });

/** Sends the shop's paid membership, which shoppers buy like a product. Pemmi has none. */
const sendMemberships = (c: Context<CommerceEnv>) => {
  const { concept } = c.var;
  return c.json<MembershipInfoRecord>({
    products: memberships
      .filter((product) => product.concept === concept)
      .map(({ code, name, price, brand }) => ({
        code,
        name,
        price: { value: price },
        manufacturer: brand,
        images: [{ url: getMembershipBannerUrl(concept, price) }],
      })),
  });
};

function sendProductByBarcode(c: Context<CommerceEnv, '/:barcode'>) {
  const product = findProduct(getSizeCodeFromBarcode(c.req.param('barcode')) ?? '');
  return product?.concept === c.var.concept
    ? c.json<BarcodeLookupResult>({ url: getProductPath(product), code: product.code })
    : sendError(c, 404, 'UnknownIdentifierError', 'barcode.not.found');
}

export const products = new Hono<CommerceEnv>()
  .get('/subscriptions', sendMemberships)
  .post('/updateReviewUsefullness', saveReviewVote)
  .get('/recentlyViewedProducts', (c) => {
    const viewed = c.var.shopper ? sandboxData.viewedProducts.get(`uid-${c.var.shopper.customerPK}`) : [];
    return c.json({ productDataList: viewed ?? [] });
  })
  .get('/barcode/:barcode', sendProductByBarcode)
  .post('/outofstockNotifyEmail/:code', withProduct(subscribeToStockAlert))
  .get('/:code/shippingAndReturn', sendShippingAndReturns)
  .get(
    '/:code/pricePromotionData',
    withProduct((product, c) => c.json(toPriceRecord(product, getBuyer(c)))),
  )
  .get('/:code/reviews', withProduct(sendReviews))
  .post('/:code/reviews', withProduct(saveReview))
  .get('/:code', withProduct(sendProduct));

export const socialProof = new Hono<CommerceEnv>().get(
  '/:code',
  withProduct(({ rank, style }, c) => {
    const isPopular = rank < 1;
    const buyerCount = 12 + (Number(style) % 60);
    return c.json<SocialProof>({
      display: isPopular,
      message: `${buyerCount} people bought this in the last two days`,
    });
  }),
);

export const measurements = new Hono<CommerceEnv>().get(
  '/:code',
  withProduct((product, c) =>
    c.json<BrandSizeInfo>({
      sizeInfoMapDetails: describeSizes(product).map(({ size, text }) => ({ key: size, value: text })),
    }),
  ),
);
