/** The web shop's pages. The app shows them for every screen that it doesn't have itself. */
import { Hono } from 'hono';
import { accounts } from './account';
import { browse } from './browse';
import { missing } from './parts';
import { shopping } from './shopping';
import { smartSearch } from './smartSearch';
import { help, texts, writeToUs } from './texts';
import { type Visit, visit } from './visit';

const pages = new Hono<Visit>({ strict: false })
  .use(visit)
  .route('/', accounts)
  .route('/', shopping)
  .route('/', texts)
  .route('/', browse)
  .get('/smartSearch', smartSearch)
  .all('*', missing);

export const webShop = new Hono<Visit>()
  .route('/in/en', pages)
  // The help centre has a host of its own.
  .get('/support/*', visit, help)
  .get('/write-to-us', visit, writeToUs)
  // A person finds the way back from any other address.
  .get('*', visit, (c, next) => (c.req.header('Accept')?.includes('text/html') ? missing(c) : next()));
