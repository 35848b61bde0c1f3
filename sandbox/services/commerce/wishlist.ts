/** The codes of a shopper's favourites. */
import { createHash } from 'node:crypto';
import { Hono } from 'hono';
import type { FavouriteProductCodes } from '@/features/catalogue/state/favouriteCodes';
import type { Shopper } from '../../shoppers';
import { type Asked, refusal } from './answers';

export const wishlist = new Hono<Asked & { Variables: { shopper: Shopper } }>()
  .use(async (c, next) => {
    if (!c.var.shopper) return refusal(c, 401, 'AccessDeniedError', 'Access is denied');
    await next();
  })
  .get('/getProductCodes', (c) => {
    const { wishlist: productCode } = c.var.shopper;
    // Other codes, another mark.
    const lastModifiedTime = createHash('sha1').update(productCode.join()).digest('hex');
    return c.json<FavouriteProductCodes>({ productCode, lastModifiedTime });
  })
  .post('/addProduct', (c) => {
    const { shopper } = c.var;
    const code = c.req.query('productcode') ?? '';
    shopper.wishlist = [code, ...shopper.wishlist.filter((one) => one !== code)];
    return c.json({ success: true });
  })
  .delete('/removeProduct', (c) => {
    const { shopper } = c.var;
    shopper.wishlist = shopper.wishlist.filter((one) => one !== c.req.query('productcode'));
    return c.json({ success: true });
  });
