import { getCategoryPageReducer, getCmsCategoryPageReducer } from './state/categoryPages';
import { departmentPagesReducer } from './state/departmentPages';
import { getDepartmentsReducer, showDeptModelReducer } from './state/departments';
import { uberHomePageReducer } from './state/homePage';
import {
  liveOrderStatusReducer,
  oneClickCheckoutReducer,
  segmentationBannerReducer,
} from './state/homeWidgets';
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
export const watchers = [];
