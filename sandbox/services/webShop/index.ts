/** Simulates the web shop. The app shows the web shop's pages for everything that has no screen in the app. */
import { Hono } from 'hono';
import { accountPages } from './accountPages';
import { cataloguePages } from './cataloguePages';
import { checkoutPages } from './checkoutPages';
import { showNotFound } from './components';
import { infoPages, showContactPage, showHelp } from './infoPages';
import { showSmartSearch } from './smartSearch';
import { identifyVisitor, type WebShopEnv } from './visitor';

const pages = new Hono<WebShopEnv>({ strict: false })
  .use(identifyVisitor)
  .route('/', accountPages)
  .route('/', checkoutPages)
  .route('/', infoPages)
  .route('/', cataloguePages)
  .get('/smartSearch', showSmartSearch)
  .all('*', showNotFound);

export const webShop = new Hono<WebShopEnv>()
  .route('/in/en', pages)
  // The paths of these two pages don't begin with `/in/en`. The first is the help centre, which has its own host in
  // reality.
  .get('/support/*', identifyVisitor, showHelp)
  .get('/write-to-us', identifyVisitor, showContactPage)
  // If a path doesn't exist, browsers get a page with a link back to the shop. Other clients get the sandbox's plain
  // error response.
  .get('*', identifyVisitor, (c, next) =>
    c.req.header('Accept')?.includes('text/html') ? showNotFound(c) : next(),
  );
