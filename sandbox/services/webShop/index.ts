/** The web shop's pages. The app shows them for every screen that it doesn't have itself. */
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
  // The help centre has a host of its own.
  .get('/support/*', identifyVisitor, showHelp)
  .get('/write-to-us', identifyVisitor, showContactPage)
  // A person finds the way back from any other address.
  .get('*', identifyVisitor, (c, next) =>
    c.req.header('Accept')?.includes('text/html') ? showNotFound(c) : next(),
  );
