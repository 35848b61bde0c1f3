import { LOGOUT_API } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface LogoutRequest {
  /** "tokenExpirySaga" if the session has expired. Then no sign-out request is sent, because the token is invalid. */
  from?: string;
}

export interface LogoutResponse {
  success?: boolean;
}

export const {
  init: logoutInit,
  start: logout,
  success: logoutSuccess,
  failure: logoutFailure,
} = createRequestActions<LogoutRequest, LogoutResponse>(LOGOUT_API);
export const finishLogout = () => ({ type: LOGOUT_API.HIDELOADER });

export const logoutReducer = createRequestSlice<LogoutResponse>(LOGOUT_API, {
  keepDataOn: ['INIT', 'REJECTED'],
  stateReducers: {
    [LOGOUT_API.HIDELOADER]: (state) => ({ ...state, fetching: false, fetched: true, error: false }),
  },
});

export const signOut = {
  init: logoutInit,
  start: logout,
  read: (state: RootState) => state.logoutReducer,
};

/** Names under which the web shop uses this code. */
export { finishLogout as logoutHideLoader };
