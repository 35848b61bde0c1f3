/** The search service's ear: it hears of visits through the address of a picture. What it heard is at /sandbox/received. */
import { Hono } from 'hono';

const PIXEL = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64');

export const tracker = new Hono().get('/v2/1p.jpg', (c) =>
  c.body(PIXEL, 200, { 'Content-Type': 'image/gif', 'Cache-Control': 'no-store' }),
);
