/** Simulates the host of the app's remote configuration. All platforms and versions get the same configuration. */
import { Hono } from 'hono';
import { getConceptLocalConfig } from '@/config/runtime';
import type { AppConfig } from '@/config/runtime/types';
import { sandboxData } from '../sandboxData';

export const configuration = new Hono().get('/dist/:platform/:concept/:build/:file', (c) => {
  const { concept } = c.req.param();
  const { quickCheckoutPage } = getConceptLocalConfig(concept);
  const { mobile } = quickCheckoutPage;
  return c.json<AppConfig>({
    configEnv: 'sandbox',
    config: true,
    lastSupportedBuild: sandboxData.lastSupportedBuild,
    message: 'This version is no longer supported. Update the app to go on shopping.',
    url: `https://apps.example/store/${concept}`,
    // The app expects the key "mobile " with a space at its end.
    ...(sandboxData.hitsPerPage && { unbxd: { hitsPerPage: { 'mobile ': sandboxData.hitsPerPage } } }),
    // Lets shoppers type in a UPI ID, in addition to choosing a UPI app on their phone.
    quickCheckoutPage: {
      ...quickCheckoutPage,
      mobile: { ...mobile, upiIntentPaymentOptions: mobile.upiPaymentOptions },
    },
    inlineFilters: { isInlineFilterEnable: sandboxData.showsInlineFilters, filterInjectionAfterRails: 10 },
    ...(sandboxData.showsBasketReminder && {
      abandonCartPopUp: {
        isPopUpEnabled: true,
        popUpTimer: 5000,
        sellingOutAlert: true,
        basketOfferAlert: true,
      },
    }),
  });
});
