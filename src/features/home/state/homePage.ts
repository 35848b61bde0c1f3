/** The home page. The last one received survives a restart, a new request and its failure. */

import { SESSION, UBER_HOME_PAGE_RELOAD_FLAG, UBER_HOME_PAGE_REQUEST } from '@/config/actionTypes';
import type { CmsPage } from '@/features/content/state/cmsPage';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export const {
  init: uberHomePageInit,
  start: getUberHomePage,
  success: uberHomePageSuccess,
  failure: uberHomePageFailure,
} = requestActions<object, CmsPage>(UBER_HOME_PAGE_REQUEST);
export const setHomePageReloadFlag = (payload: boolean) => ({
  type: UBER_HOME_PAGE_RELOAD_FLAG.SET,
  payload,
});

/** A slot that has not changed stays the same record: what screens have drawn of it, asked for and reported holds. */
function reuseUnchangedSlots(known: CmsPage, page: CmsPage): CmsPage {
  const kept = new Map(known.slots?.map((slot) => [JSON.stringify(slot), slot]));
  const slots = page.slots?.map((slot) => kept.get(JSON.stringify(slot)) ?? slot) ?? [];
  const isSame =
    slots.length === known.slots?.length && slots.every((slot, at) => slot === known.slots?.[at]);
  return { ...page, slots: isSame ? known.slots : slots };
}

/** Every step of a request answers the wish for a new page. */
const clearReloadFlag = <State>(state: State) => ({ ...state, shouldReloadPage: false });

/** Another shopper sees other offers. */
const setReloadFlag = <State>(state: State) => ({ ...state, shouldReloadPage: true });

export const uberHomePageReducer = requestSlice<CmsPage, { shouldReloadPage: boolean }>(
  UBER_HOME_PAGE_REQUEST,
  {
    keepDataOn: ['INIT', 'REJECTED'],
    extra: { shouldReloadPage: false },
    answers: { [UBER_HOME_PAGE_REQUEST.FULFILLED]: reuseUnchangedSlots },
    cases: {
      [UBER_HOME_PAGE_REQUEST.INIT]: clearReloadFlag,
      [UBER_HOME_PAGE_REQUEST.FULFILLED]: clearReloadFlag,
      [UBER_HOME_PAGE_REQUEST.REJECTED]: clearReloadFlag,
      [SESSION.STARTED]: setReloadFlag,
      [SESSION.ENDED]: setReloadFlag,
      [UBER_HOME_PAGE_RELOAD_FLAG.SET]: (state, shouldReloadPage: boolean) => ({
        ...state,
        shouldReloadPage,
      }),
    },
  },
);

export const uberHomePageResponse = (state: RootState) => state.uberHomePageReducer;
export const homePage = { init: uberHomePageInit, start: getUberHomePage, read: uberHomePageResponse };
export const shouldReloadHomePage = (state: RootState) => state.uberHomePageReducer.shouldReloadPage;
