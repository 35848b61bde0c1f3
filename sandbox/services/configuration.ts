/** The host of the runtime configuration: one file for each platform, concept, build and version. */
import { Hono } from 'hono';
import type { AppConfig } from '@/config/runtime/types';
import { world } from '../world';

export const configuration = new Hono().get('/dist/:platform/:concept/:build/:file', (c) => {
  const { concept } = c.req.param();
  return c.json<AppConfig>({
    configEnv: 'sandbox',
    config: true,
    lastSupportedBuild: world.lastSupportedBuild,
    message: 'This version can no longer shop with us. The new one brings many improvements.',
    url: `https://apps.example/store/${concept}`,
    ...(world.hitsPerPage && { unbxd: { hitsPerPage: { 'mobile ': world.hitsPerPage } } }),
    inlineFilters: { isInlineFilterEnable: world.inlineFilters, filterInjectionAfterRails: 10 },
    ...(world.remindsOfBasket && {
      abandonCartPopUp: {
        isPopUpEnabled: true,
        popUpTimer: 5000,
        sellingOutAlert: true,
        basketOfferAlert: true,
      },
    }),
  });
});
