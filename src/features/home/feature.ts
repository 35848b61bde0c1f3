import { lazyScreen } from '@/services/lazyScreen';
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
  sisPageReducer,
  getCmsCategoryPageReducer,
  getCategoryPageReducer,
  showDeptModelReducer,
  getDepartmentsReducer,
};
export const screens = {
  UberHome: lazyScreen(() => import('./screens/UberHomePage')),
  Department: lazyScreen(() => import('./screens/Department')),
  ShopInShop: lazyScreen(() => import('./screens/ShopInShop')),
  Category: lazyScreen(() => import('./screens/Category')),
};
