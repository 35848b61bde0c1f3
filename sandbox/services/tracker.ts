/**
 * Simulates the search service's tracking pixel: the app reports an event by requesting an image, with the event in the
 * URL. The sandbox remembers which products a visitor has viewed, for "Recently viewed". `/sandbox/received` lists all
 * events.
 */
import { Hono } from 'hono';
import { sandboxData } from '../sandboxData';

const PIXEL = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64');

export const tracker = new Hono().get('/v2/1p.jpg', (c) => {
  const { uid = '', data = '' } = c.req.query();
  const [, productCode] = data.match(/"pid":"(\w+)"/) ?? [];
  if (productCode) {
    const others = sandboxData.viewedProducts.get(uid)?.filter((code) => code !== productCode) ?? [];
    sandboxData.viewedProducts.set(uid, [productCode, ...others]);
  }
  return c.body(PIXEL, 200, { 'Content-Type': 'image/gif', 'Cache-Control': 'no-store' });
});
