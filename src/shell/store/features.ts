/** All features of the app. Each one lists its slices and screens in its `feature.ts`. */

import * as account from '@/features/account/feature';
import * as auth from '@/features/auth/feature';
import * as basket from '@/features/basket/feature';
import * as catalogue from '@/features/catalogue/feature';
import * as checkout from '@/features/checkout/feature';
import * as content from '@/features/content/feature';
import * as home from '@/features/home/feature';
import * as instore from '@/features/instore/feature';
import * as location from '@/features/location/feature';
import * as loyalty from '@/features/loyalty/feature';
import * as notifications from '@/features/notifications/feature';
import * as payment from '@/features/payment/feature';
import * as product from '@/features/product/feature';
import * as search from '@/features/search/feature';

export const features = {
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
  notifications,
  payment,
  product,
  search,
};
export const featureSlices = {
  ...account.slices,
  ...auth.slices,
  ...basket.slices,
  ...catalogue.slices,
  ...checkout.slices,
  ...content.slices,
  ...home.slices,
  ...instore.slices,
  ...location.slices,
  ...loyalty.slices,
  ...payment.slices,
  ...product.slices,
  ...search.slices,
};
