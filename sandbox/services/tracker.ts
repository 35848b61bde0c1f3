/**
 * Simulates the tracking pixel of the search service: the app reports events in the query of an image URL.
 * `/sandbox/received` lists them. The sandbox remembers the products that a visitor viewed, for "Recently viewed".
 */
import { Hono } from 'hono';
import { world } from '../world';

const PIXEL = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64');

export const tracker = new Hono().get('/v2/1p.jpg', (c) => {
  const { uid = '', data = '' } = c.req.query();
  const [, productCode] = data.match(/"pid":"(\w+)"/) ?? [];
  if (productCode) {
    const others = world.viewedProducts.get(uid)?.filter((code) => code !== productCode) ?? [];
    world.viewedProducts.set(uid, [productCode, ...others]);
  }
  return c.body(PIXEL, 200, { 'Content-Type': 'image/gif', 'Cache-Control': 'no-store' });
});
