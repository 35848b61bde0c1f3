import { lazyScreen } from '@/services/lazyScreen';
import {
  watchLiveOrderStatus,
  watchOneClickCheckoutRequest,
  watchSegmentationBanner,
} from '../content/effects/homeWidgets';
import {
  liveOrderStatusReducer,
  oneClickCheckoutReducer,
  segmentationBannerReducer,
} from '../content/state/homeWidgets';
import { watchGetCategoryPage, watchGetCmsCategoryPage } from './effects/categoryPage';
import { watchDepartmentPage } from './effects/departmentPage';
import { watchGetDepartmentsPage } from './effects/departments';
import { watchUberHomePage } from './effects/homePage';
import { watchSisPage } from './effects/shopInShop';
import { watchAppRequest, watchHomePage, watchMetaData } from './effects/webShopContent';
import { getCategoryPageReducer, getCmsCategoryPageReducer } from './state/categoryPages';
import { departmentPagesReducer } from './state/departmentPages';
import { getDepartmentsReducer, showDeptModelReducer } from './state/departments';
import { uberHomePageReducer } from './state/homePage';
import { sisPageReducer } from './state/sisPage';
import { appReducer, emptyMessageSlotReducer, homePageReducer } from './state/webShopContent';

export const slices = {
  appReducer,
  homePageReducer,
  departmentPageReducer: departmentPagesReducer,
  emptyMessageSlotReducer,
  uberHomePageReducer,
  oneClickCheckoutReducer,
  liveOrderStatusReducer,
  segmentationBannerReducer,
  sisPageReducer,
  getCmsCategoryPageReducer,
  getCategoryPageReducer,
  showDeptModelReducer,
  getDepartmentsReducer,
};
export const watchers = [
  watchUberHomePage,
  watchGetDepartmentsPage,
  watchOneClickCheckoutRequest,
  watchLiveOrderStatus,
  watchSegmentationBanner,
  watchDepartmentPage,
  watchSisPage,
  watchGetCmsCategoryPage,
  watchGetCategoryPage,
  watchAppRequest,
  watchHomePage,
  watchMetaData,
];
export const screens = {
  UberHome: lazyScreen(() => import('./screens/UberHomePage')),
  Department: lazyScreen(() => import('./screens/Department')),
  ShopInShop: lazyScreen(() => import('./screens/ShopInShop')),
  Category: lazyScreen(() => import('./screens/Category')),
};
