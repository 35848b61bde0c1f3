/** The watchers of all features, with all effects and API callers: one file, which the browser fetches late. */
import * as account from '@/features/account/watchers';
import * as auth from '@/features/auth/watchers';
import * as basket from '@/features/basket/watchers';
import * as catalogue from '@/features/catalogue/watchers';
import * as checkout from '@/features/checkout/watchers';
import * as content from '@/features/content/watchers';
import * as home from '@/features/home/watchers';
import * as instore from '@/features/instore/watchers';
import * as location from '@/features/location/watchers';
import * as loyalty from '@/features/loyalty/watchers';
import * as payment from '@/features/payment/watchers';
import * as product from '@/features/product/watchers';
import * as search from '@/features/search/watchers';
import type { features } from './features';
import { nameUnheard } from './unheard';

/** Notifications do nothing in the background. */
const byFeature = {
  account,
  auth,
  basket,
  catalogue,
  checkout,
  content,
  home,
  instore,
  location,
  loyalty,
  payment,
  product,
  search,
} satisfies Record<Exclude<keyof typeof features, 'notifications'>, object>;

const ofFeatures = Object.values(byFeature).flatMap((feature) => feature.watchers);

/** The last knows by then what all others wait for. */
export const watchers = __DEV__ ? [...ofFeatures, nameUnheard] : ofFeatures;
