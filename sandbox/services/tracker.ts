/** The search service's ear: it hears of visits through the address of a picture. What it heard is at /sandbox/received. */
import { Hono } from 'hono';
import { world } from '../world';

const PIXEL = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64');

export const tracker = new Hono().get('/v2/1p.jpg', (c) => {
  const { uid = '', data = '' } = c.req.query();
  const [, code] = data.match(/"pid":"(\w+)"/) ?? [];
  if (code) world.viewed.set(uid, [code, ...(world.viewed.get(uid) ?? []).filter((one) => one !== code)]);
  return c.body(PIXEL, 200, { 'Content-Type': 'image/gif', 'Cache-Control': 'no-store' });
});
