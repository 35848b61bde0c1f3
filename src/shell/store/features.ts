/** The features that the store joins. Each says in its `feature.ts` what it brings. */

import * as account from '@/features/account/feature';
import * as auth from '@/features/auth/feature';
import * as basket from '@/features/basket/feature';
import * as checkout from '@/features/checkout/feature';
import * as contentBlocks from '@/features/content/feature';
import * as home from '@/features/home/feature';
import * as instore from '@/features/instore/feature';
import * as location from '@/features/location/feature';
import * as loyalty from '@/features/loyalty/feature';
import * as analytics from '@/features/notifications/feature';
import * as payment from '@/features/payment/feature';
import * as product from '@/features/product/feature';
import * as search from '@/features/search/feature';

export const features = [
  account,
  analytics,
  auth,
  basket,
  checkout,
  contentBlocks,
  home,
  instore,
  location,
  loyalty,
  payment,
  product,
  search,
];
export const featureSlices = {
  ...account.slices,
  ...auth.slices,
  ...basket.slices,
  ...checkout.slices,
  ...contentBlocks.slices,
  ...home.slices,
  ...instore.slices,
  ...location.slices,
  ...loyalty.slices,
  ...payment.slices,
  ...product.slices,
  ...search.slices,
};
