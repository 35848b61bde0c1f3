/** Links of the account menu, which come from the backend. */
import { MY_ACCOUNT_MENU_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface NavigationNode {
  nodeId: string;
  /** "STATIC", "MORE", "BRAND" or "FEATURE". */
  nodeType?: string;
  title?: string;
  /** Path that the link opens. */
  navigationData?: string;
  newFlag?: boolean;
  childNodes?: NavigationNode[];
}

export interface AccountMenu {
  navNodes?: NavigationNode[];
}

export const {
  init: myAccountMenuInit,
  start: myAccountMenuRequest,
  success: myAccountMenuSuccess,
  failure: myAccountMenuFailure,
} = createRequestActions<object, AccountMenu>(MY_ACCOUNT_MENU_REQUEST);

export const myAccountMenuReducer = createRequestSlice<AccountMenu>(MY_ACCOUNT_MENU_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});

export const accountMenu = {
  init: myAccountMenuInit,
  start: myAccountMenuRequest,
  read: (state: RootState) => state.myAccountMenuReducer,
};
const NO_NODES: NavigationNode[] = [];
export const getMyAccountMenuFetching = (state: RootState) => state.myAccountMenuReducer.fetching;
export const getMyAccountMenuData = (state: RootState) =>
  state.myAccountMenuReducer.data.navNodes ?? NO_NODES;
