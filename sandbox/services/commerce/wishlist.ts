/** Handles the requests for the shopper's favourites. */
import { createHash } from 'node:crypto';
import { Hono } from 'hono';
import type { FavouriteEntry } from '@/features/account/state/favouritesPage';
import type { FavouriteRailEntry } from '@/features/basket/state/favourites';
import type { FavouriteProductCodes } from '@/features/catalogue/state/favouriteCodes';
import { addMembershipsFromCart, type Buyer } from '../../business/membership';
import { getPrice } from '../../business/prices';
import { getOffers } from '../../business/promotions';
import { getSizeGuideCode } from '../../business/sizeGuides';
import { getStock, getTotalStock } from '../../business/stock';
import { findProduct } from '../../catalogue';
import { getProductPath, type Product } from '../../catalogue/products';
import { findCart, sandboxData } from '../../sandboxData';
import type { Shopper } from '../../shoppers';
import { shops } from '../../shops';
import { resizeImageUrl } from '../images';
import { type CommerceEnv, sendError } from './http';
import { createImage, toStockRecord } from './products/productRecord';

/** Adds a product to the beginning of the favourites. If it is a favourite already, moves it there. */
export function addFavourite(shopper: Shopper, code: string) {
  shopper.wishlist = [code, ...shopper.wishlist.filter((favourite) => favourite !== code)];
}

function toFavouriteRecord(product: Product, shopper?: Buyer): FavouriteRailEntry & FavouriteEntry {
  const { code, name, special, sizes, imageUrls, brand, colour } = product;
  const { value, mrp } = getPrice(product, shopper);
  // `Math.min` returns Infinity if there are no offers.
  const lowestOfferPrice = Math.min(...getOffers(product, shopper).map(({ price }) => price));
  const [imageUrl = ''] = imageUrls;
  const squareImageUrl = resizeImageUrl(imageUrl, 333, 333);
  return {
    productData: {
      code,
      colorVariantCode: code,
      name,
      url: getProductPath(product),
      concept: { name: shops[product.concept].name },
      approved: !sandboxData.discontinued.has(code),
      sizeGuideCode: getSizeGuideCode(product),
      isGiftCard: Boolean(special.isGiftCard),
      price: { value },
      ...(value < mrp && { basePrice: { value: mrp } }),
      fevBestPrice: lowestOfferPrice < value ? lowestOfferPrice : 0,
      variants:
        sizes.length > 1
          ? sizes.map((size) => ({ code: size.code, size: size.size, stock: toStockRecord(getStock(size)) }))
          : null,
      stock: toStockRecord(getTotalStock(product)),
      images: [
        { format: 'carouselAndroidLower', url: squareImageUrl, altText: name },
        { format: 'carouselIphone', url: squareImageUrl, altText: name },
        { ...createImage(imageUrl, 'carouselRect'), altText: name },
      ],
      brand: { name: brand },
      color: colour,
    },
  };
}

export const wishlist = new Hono<CommerceEnv & { Variables: { shopper: Shopper } }>()
  .use(async (c, next) => {
    if (!c.var.shopper) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
    await next();
  })
  .get('/api', (c) => {
    const { concept, shopper } = c.var;
    const { currentPage = '0', pageSize = '100' } = c.req.query();
    const [page, size] = [Number(currentPage), Number(pageSize)];
    // Shoppers have one list of favourites for all four shops. Each shop shows the products that it sells.
    const products = shopper.wishlist
      .flatMap((code) => findProduct(code) ?? [])
      .filter((product) => product.concept === concept);
    const buyer = addMembershipsFromCart(findCart(concept, { owner: shopper })?.entries ?? [], shopper);
    return c.json({
      wishlistEntries: products
        .slice(page * size, (page + 1) * size)
        .map((product) => toFavouriteRecord(product, buyer)),
      pagination: {
        currentPage: page,
        pageSize: size,
        totalPages: Math.ceil(products.length / size),
        totalResults: products.length,
      },
    });
  })
  .get('/getProductCodes', (c) => {
    const { wishlist: productCode } = c.var.shopper;
    // The app only compares this value with the previous one, so a hash of the codes can replace the time of the last
    // change.
    const lastModifiedTime = createHash('sha1').update(productCode.join()).digest('hex');
    return c.json<FavouriteProductCodes>({ productCode, lastModifiedTime });
  })
  .post('/addProduct', (c) => {
    addFavourite(c.var.shopper, c.req.query('productcode') ?? '');
    return c.json({ success: true });
  })
  .delete('/removeProduct', (c) => {
    const { shopper } = c.var;
    const removedCode = c.req.query('productcode');
    shopper.wishlist = shopper.wishlist.filter((code) => code !== removedCode);
    return c.json({ success: true });
  });
