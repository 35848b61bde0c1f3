/**
 * The watchers of all features. This file imports the code of all requests, so a browser loads it after the first
 * screen.
 */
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
import { warnAboutUnhandledRequests } from './warnAboutUnhandledRequests';

/** The notifications feature has no watchers. */
const featureModules = {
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

const featureWatchers = Object.values(featureModules).flatMap((feature) => feature.watchers);

/**
 * The saga that warns developers must start last, because it reads the action types that all watchers have registered.
 */
export const watchers = __DEV__ ? [...featureWatchers, warnAboutUnhandledRequests] : featureWatchers;
