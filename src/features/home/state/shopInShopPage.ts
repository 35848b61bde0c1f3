/**
 * State of the shop-in-shop (SIS) that was loaded last. A screen or header must compare the ID here with that of
 * its own shop before it shows the content, because another shop-in-shop may have been loaded since.
 */

import { SIS_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsMedia, CmsPage } from '@/features/content/state/cmsPage';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

/** Content of a shop-in-shop. The app adds `sisid`, the shop's ID, to the backend's response. */
export type ShopInShopPage = CmsPage & { sisid?: string };

export const {
  init: shopInShopPageInit,
  start: shopInShopPageRequest,
  success: shopInShopPageSuccess,
  failure: shopInShopPageFailure,
} = createRequestActions<{ sisid: string }, ShopInShopPage>(SIS_PAGE_REQUEST);

export const sisPageReducer = createRequestSlice<ShopInShopPage>(SIS_PAGE_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});

const NO_LOGO: CmsMedia[] = [];
export const getShopInShopPageResponse = (state: RootState) => state.sisPageReducer;
export const shopInShopPage = {
  init: shopInShopPageInit,
  start: shopInShopPageRequest,
  read: getShopInShopPageResponse,
};
export const isShopInShopFetching = (state: RootState) => state.sisPageReducer.fetching;
/** Returns the logo of a shop-in-shop, or an empty list if another shop was loaded last. */
export const getShopInShopLogo = (state: RootState, shop: string) => {
  const { sisid, logo } = state.sisPageReducer.data;
  return (sisid === shop && logo) || NO_LOGO;
};

/** Names under which the web shop uses this code. */
export {
  getShopInShopLogo as getSisLogo,
  getShopInShopPageResponse as getSisPageResponse,
  isShopInShopFetching as getSisFetching,
  shopInShopPageFailure as sisPageFailure,
  shopInShopPageInit as sisPageInit,
  shopInShopPageRequest as getSisPage,
  shopInShopPageSuccess as sisPageSuccess,
};
