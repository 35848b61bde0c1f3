/** Where the shopper is in a listing, and two slices that the app shares with the web shop without using them. */
import { META_DATA_REQUEST, NAV, ROUTER } from '@/config/actionTypes';
import type { RootState } from '@/shell/store/reducers';
import { actionSlice, plainSlice } from '../slices/plainSlice';
import { requestActions, requestSlice } from '../slices/requestSlice';

/** What a listing's path asks for. */
export interface ListingRouteQuery {
  /** "c": a category, "s": a search named in the path, "search": a search in `q`. */
  page: 'c' | 's' | 'search';
  q: string;
  /** The page, counted from 0. */
  p: number;
  discount?: string;
  price?: string;
  range?: string;
  cid?: string;
  sid?: string;
}

export interface RouterRecord {
  isServer?: boolean;
  asPath?: string;
  scroll?: boolean;
  query?: ListingRouteQuery;
  /** The key of the route that shows the listing. */
  screen?: string;
  prevPath?: string;
}

interface LastPush {
  action: string;
  asPath: string;
}

interface RouterState {
  router: RouterRecord;
  state: LastPush;
  others: { from?: string };
}

const NOWHERE: RouterState = {
  router: { isServer: true },
  state: { action: 'push', asPath: '' },
  others: {},
};

const route = actionSlice(NOWHERE, {
  updateRouter: [
    ROUTER.UPDATE,
    ({ state, others }, router: RouterRecord) => {
      const { asPath = '' } = router;
      return {
        router: { ...router },
        state: asPath === state.asPath ? state : { action: 'push', asPath },
        others,
      };
    },
  ],
  updateRouterState: [ROUTER.UPDATE_STATE, (current, state: LastPush) => ({ ...current, state })],
  updateRouterFrom: [
    ROUTER.UPDATE_FROM,
    (current, { from = '' }: { from?: string }) => ({ ...current, others: { ...current.others, from } }),
  ],
});
export const routerReducer = route.reducer;
export const { updateRouter, updateRouterState, updateRouterFrom } = route.actions;

const NO_QUERY: Partial<ListingRouteQuery> = {};
export const getRouterReducerData = (state: RootState) => state.routerReducer;
export const getRouterData = (state: RootState) => state.routerReducer.router;
export const getPreviousRoutePath = (state: RootState) => getRouterData(state).prevPath ?? '';
export const getQueryParamsFromRouterStateSelector = (state: RootState) =>
  getRouterData(state).query ?? NO_QUERY;

export const navReducer = plainSlice(
  { menuOpen: false, openMiniBasket: false },
  {
    [NAV.MOBILE_MENU_OPEN]: (state, menuOpen: boolean) => ({ ...state, menuOpen }),
    [NAV.MINI_BASKET_TOGGLE]: (state, openMiniBasket: boolean) => ({ ...state, openMiniBasket }),
    [NAV.MINI_BASKET_OPEN]: (state) => ({ ...state, openMiniBasket: true }),
    [NAV.MINI_BASKET_CLOSE]: (state) => ({ ...state, openMiniBasket: false }),
  },
);

export interface MetaDataRequest {
  pageId?: string;
  code?: string;
  query?: { pageName?: string };
  searchCode?: string;
}

export const {
  init: metaDataInit,
  start: getMetaData,
  success: metaDataSuccess,
  failure: metaDataFailure,
} = requestActions<MetaDataRequest, object>(META_DATA_REQUEST);
export const metaDataReducer = requestSlice<object>(META_DATA_REQUEST, { keepDataOn: ['INIT', 'REJECTED'] });
