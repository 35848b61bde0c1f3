/** Simulates the social networks. Each shop has a profile that shows the banners of this week's campaigns. */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { settings } from '../../settings/sandbox';
import { campaigns } from '../catalogue/campaigns';
import { shops } from '../shops';
import { getBannerUrl } from './images';
import { toSandboxPath } from './webShop/paths';

export const socialMedia = new Hono().get('/:network/:profile', (c) => {
  const { profile } = c.req.param();
  const shop = Object.values(shops).find(({ concept }) =>
    Object.values(settings.contacts[concept].socialMedia).includes(profile),
  );
  if (!shop) return c.notFound();
  const { concept, name } = shop;
  const { heroes, offers } = campaigns[concept];
  return c.html(html`<!doctype html>
    <html lang="en">
      <meta name="viewport" content="width=device-width" />
      <title>${name} (@${profile})</title>
      <style>
        body { font: 16px/1.4 system-ui, sans-serif; max-width: 40rem; margin: 0 auto; padding: 16px }
        div { display: grid; grid-template-columns: 1fr 1fr; gap: 4px } img { width: 100% }
      </style>
      <h1>${name}</h1>
      <p>@${profile}</p>
      <div>${[...heroes, ...offers].map(
        ({ path: _, ...banner }) =>
          html`<img alt="${banner.title}" src="${toSandboxPath(getBannerUrl({ ...banner, concept, width: 300, height: 300 }))}" />`,
      )}</div>
    </html>`);
});
