import { createLazyScreen } from '@/services/lazyScreen';
import { getCategoryPageReducer, getCmsCategoryPageReducer } from './state/categoryPages';
import { departmentPagesReducer } from './state/departmentPages';
import { getDepartmentsReducer, showDeptModelReducer } from './state/departments';
import { uberHomePageReducer } from './state/homePage';
import { sisPageReducer } from './state/shopInShopPage';
import { appReducer, emptyMessageSlotReducer, homePageReducer } from './state/webShopContent';

export const slices = {
  appReducer,
  homePageReducer,
  departmentPageReducer: departmentPagesReducer,
  emptyMessageSlotReducer,
  uberHomePageReducer,
  sisPageReducer,
  getCmsCategoryPageReducer,
  getCategoryPageReducer,
  showDeptModelReducer,
  getDepartmentsReducer,
};
export const screens = {
  UberHome: createLazyScreen(() => import('./screens/HomeScreen')),
  Department: createLazyScreen(() => import('./screens/Department')),
  ShopInShop: createLazyScreen(() => import('./screens/ShopInShop')),
  Category: createLazyScreen(() => import('./screens/Category')),
};
