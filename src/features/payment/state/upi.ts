/** Paying by UPI: the apps on this phone, the check of a typed id, and the wait for the app's answer. */

import { FETCH_UPI_INTENT_APPS_REQUEST, VALIDATE_VPA_REQUEST } from '@/config/actionTypes';
import { actionSlice, plainSlice } from '@/services/slices/plainSlice';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface VpaAnswer {
  isVPAValid?: boolean;
  /** The ID that was asked about. */
  selectedUpiCode?: string;
}

export const validateVpaReducer = requestSlice<VpaAnswer>(VALIDATE_VPA_REQUEST, { keepDataOn: ['INIT'] });
export const {
  init: validateVpaRequestInit,
  start: validateVpaRequest,
  success: validateVpaRequestSuccess,
  failure: validateVpaRequestFailure,
} = requestActions<{ selectedUpiCode: string }, VpaAnswer>(VALIDATE_VPA_REQUEST);

export const validateVpa = {
  init: validateVpaRequestInit,
  start: validateVpaRequest,
  read: (state: RootState) => state.validateVpaReducer,
};

/** As the payment plug-in reports it: its name alone, or a record. */
export type UpiApp = string | { title?: string; name?: string; value?: string; image?: string };

/** The one to pay with. Android knows it by its package, iPhones by its name. */
export interface IntentApp {
  name?: string;
  packageName?: string;
  intentApp?: string;
  title?: string;
  image?: string;
}

interface UpiApps {
  isFetching: boolean;
  fetched: boolean;
  data: UpiApp[];
  error: string | null;
}
const NO_APPS: UpiApps = { isFetching: false, fetched: false, data: [], error: null };

export const fetchUpiIntentAppsReducer = plainSlice(NO_APPS, {
  [FETCH_UPI_INTENT_APPS_REQUEST.START]: ({ data }) => ({ ...NO_APPS, isFetching: true, data }),
  [FETCH_UPI_INTENT_APPS_REQUEST.INIT]: () => NO_APPS,
  [FETCH_UPI_INTENT_APPS_REQUEST.FULFILLED]: (_state, data: UpiApp[]) => ({
    ...NO_APPS,
    fetched: true,
    data,
  }),
  [FETCH_UPI_INTENT_APPS_REQUEST.REJECTED]: (_state, error: string) => ({ ...NO_APPS, error }),
});
export const fetchUpiIntentAppsRequest = () => ({ type: FETCH_UPI_INTENT_APPS_REQUEST.START });
export const { success: fetchUpiIntentAppsRequestSuccess, failure: fetchUpiIntentAppsRequestFailure } =
  requestActions<never, UpiApp[], string>(FETCH_UPI_INTENT_APPS_REQUEST);

/** A payment waits for what the shopper does in their UPI app. */
export const {
  reducer: upiIntentTimerLoaderReducer,
  actions: { showUPIIntentTimerLoaderAction, hideUPIIntentTimerLoaderAction },
} = actionSlice(false, {
  showUPIIntentTimerLoaderAction: ['UPI_INTENT_SHOW_TIMER_LOADER', () => true],
  hideUPIIntentTimerLoaderAction: ['UPI_INTENT_HIDE_TIMER_LOADER', () => false],
});
