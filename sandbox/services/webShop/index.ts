/** The web shop's pages. The app shows them for every screen that it doesn't have itself. */
import { Hono } from 'hono';
import { browse } from './browse';
import { missing } from './parts';
import { type Visit, visit } from './visit';

const pages = new Hono<Visit>({ strict: false }).use(visit).route('/', browse).all('*', missing);

export const webShop = new Hono().route('/in/en', pages);
