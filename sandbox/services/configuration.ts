/** The host of the runtime configuration: one file for each platform, concept, build and version. */
import { Hono } from 'hono';
import { getConceptLocalConfig } from '@/config/runtime';
import type { AppConfig } from '@/config/runtime/types';
import { world } from '../world';

export const configuration = new Hono().get('/dist/:platform/:concept/:build/:file', (c) => {
  const { concept } = c.req.param();
  const { quickCheckoutPage } = getConceptLocalConfig(concept);
  const { mobile } = quickCheckoutPage;
  return c.json<AppConfig>({
    configEnv: 'sandbox',
    config: true,
    lastSupportedBuild: world.lastSupportedBuild,
    message: 'This version can no longer shop with us. The new one brings many improvements.',
    url: `https://apps.example/store/${concept}`,
    ...(world.hitsPerPage && { unbxd: { hitsPerPage: { 'mobile ': world.hitsPerPage } } }),
    // Beside the phone's own UPI apps, shoppers can type in an address.
    quickCheckoutPage: {
      ...quickCheckoutPage,
      mobile: { ...mobile, upiIntentPaymentOptions: mobile.upiPaymentOptions },
    },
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
