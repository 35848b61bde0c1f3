/** UPI payments: the apps on this phone, the check of a typed UPI ID, and whether a payment waits for a UPI app. */

import { FETCH_UPI_INTENT_APPS_REQUEST, VALIDATE_VPA_REQUEST } from '@/config/actionTypes';
import { createSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface VpaResponse {
  isVPAValid?: boolean;
  /** UPI ID that was checked. */
  selectedUpiCode?: string;
}

export const validateVpaReducer = createRequestSlice<VpaResponse>(VALIDATE_VPA_REQUEST, {
  keepDataOn: ['INIT'],
});
export const {
  init: validateVpaRequestInit,
  start: validateVpaRequest,
  success: validateVpaRequestSuccess,
  failure: validateVpaRequestFailure,
} = createRequestActions<{ selectedUpiCode: string }, VpaResponse>(VALIDATE_VPA_REQUEST);

/** Request that checks a typed UPI ID. A form sends it with `useSubmit`. */
export const validateVpa = {
  init: validateVpaRequestInit,
  start: validateVpaRequest,
  read: (state: RootState) => state.validateVpaReducer,
};

/** UPI app on this phone. Some phones only report the app's name. */
export type UpiApp = string | { title?: string; name?: string; value?: string; image?: string };

/** UPI app that the shopper has selected. Android identifies it by its package, iOS by its name. */
export interface IntentApp {
  name?: string;
  packageName?: string;
  intentApp?: string;
  title?: string;
  image?: string;
}

interface UpiAppsState {
  isFetching: boolean;
  fetched: boolean;
  data: UpiApp[];
  error: string | null;
}
const NO_APPS: UpiAppsState = { isFetching: false, fetched: false, data: [], error: null };

export const fetchUpiIntentAppsReducer = createSlice(NO_APPS, {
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
  createRequestActions<never, UpiApp[], string>(FETCH_UPI_INTENT_APPS_REQUEST);

/** True while a payment waits for the shopper to finish in their UPI app. */
export const {
  reducer: upiIntentTimerLoaderReducer,
  actions: { showUPIIntentTimerLoaderAction, hideUPIIntentTimerLoaderAction },
} = createSliceWithActions(false, {
  showUPIIntentTimerLoaderAction: ['UPI_INTENT_SHOW_TIMER_LOADER', () => true],
  hideUPIIntentTimerLoaderAction: ['UPI_INTENT_HIDE_TIMER_LOADER', () => false],
});
