/**
 * Simulates the phone's app store. It has one page for each shop's app, with a button that pretends to update the app.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { settings } from '../../settings/sandbox';
import { sandboxData } from '../sandboxData';
import { isConcept, type Shop, shops } from '../shops';
import { getShopLogoUrl } from './images';
import { toSandboxPath } from './webShop/paths';

const renderAppStorePage = ({ name, concept, cornerRadius }: Shop) => html`<!doctype html>
  <html lang="en">
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>${name} in the app store</title>
    <style>
      body { font: 16px/1.5 system-ui, sans-serif; max-width: 30rem; margin: 0 auto; padding: 32px 20px; color: #222 }
      header { display: flex; align-items: center; gap: 16px } h1, p { margin: 0 } h1 { font-size: 1.4rem }
      img { width: 72px; padding: 8px; border: 1px solid #ddd; border-radius: ${cornerRadius}px }
      button { width: 100%; min-height: 48px; margin: 24px 0; border: 0; border-radius: 24px; background: #1a5fb4; color: #fff; font: inherit; font-weight: 600 }
    </style>
    <header>
      <img src="${toSandboxPath(getShopLogoUrl(concept, 'mark'))}" alt="" />
      <div><h1>${name}</h1><p>${settings.rightsHolder} · Shopping</p></div>
    </header>
    <form method="post"><button>Update and open</button></form>
    <p>A new version is ready. It takes a minute, and your basket stays as it is.</p>
  </html>`;

export const appStore = new Hono()
  .get('/:store/:concept', (c) => {
    const { concept } = c.req.param();
    return isConcept(concept) ? c.html(renderAppStorePage(shops[concept])) : c.notFound();
  })
  // After this "update", no installed version of the app counts as too old.
  .post('/:store/:concept', (c) => {
    sandboxData.lastSupportedBuild = '1';
    return c.redirect('/', 303);
  });
