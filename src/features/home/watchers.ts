import { watchGetCategoryPage, watchGetCmsCategoryPage } from './effects/categoryPage';
import { watchDepartmentPage } from './effects/departmentPage';
import { watchGetDepartmentsPage } from './effects/departments';
import { watchUberHomePage } from './effects/homePage';
import { watchSisPage } from './effects/sisPage';
import { watchAppRequest, watchHomePage, watchMetaData } from './effects/webShopContent';

export const watchers = [
  watchUberHomePage,
  watchGetDepartmentsPage,
  watchDepartmentPage,
  watchSisPage,
  watchGetCmsCategoryPage,
  watchGetCategoryPage,
  watchAppRequest,
  watchHomePage,
  watchMetaData,
];
