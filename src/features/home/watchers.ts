import { watchCategoryPage, watchCategoryTabs } from './effects/categoryPage';
import { watchDepartmentPage } from './effects/departmentPage';
import { watchDepartments } from './effects/departments';
import { watchUberHomePage } from './effects/homePage';
import { watchShopInShopPage } from './effects/shopInShopPage';
import { watchAppRequest, watchHomePage, watchMetaData } from './effects/webShopContent';

export const watchers = [
  watchUberHomePage,
  watchDepartments,
  watchDepartmentPage,
  watchShopInShopPage,
  watchCategoryTabs,
  watchCategoryPage,
  watchAppRequest,
  watchHomePage,
  watchMetaData,
];
