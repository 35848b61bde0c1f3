/** Details of the signed-in shopper. They are stored on the phone, so that a restarted app has them immediately. */

import { USER_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface UserDetails {
  /** Identifies the shopper in the URLs of the backend. Has the form of an e-mail address. */
  uid?: string;
  /** Key of the customer record. Empty for a guest. */
  customerPK?: string;
  firstName?: string;
  lastName?: string;
  email?: string;
  /** Begins with "+91", followed by ten digits. */
  signInMobile?: string;
  isEmployee?: boolean;
  /** True if the shopper has the paid membership. */
  isLoyal?: boolean;
  /** "LINKED" if the loyalty card belongs to this account. */
  loyaltyStatus?: string;
  loyaltyCardNumber?: string;
  userGroupsHash?: string;
  /** True if the shopper has no e-mail address of their own, only one that the sign-in service has generated. */
  isCustomerEmailChangeRequired?: boolean;
  isMobileNumberVerificationRequired?: boolean;
  userType?: string;
  loginType?: string;
  saga?: string;
}

export interface UserRequest {
  apiRequestedByPage?: string;
  referralCode?: string | false;
}

export const {
  init: userRequestInit,
  start: requestUserDetails,
  success: userRequestSuccess,
  failure: userRequestFailure,
} = createRequestActions<UserRequest, UserDetails>(USER_REQUEST);
export const clearUser = () => ({ type: USER_REQUEST.INITSTATE });

/** Keeps the shopper's details if a later request fails. Otherwise, the screens would treat the shopper as a guest. */
export const userReducer = createRequestSlice<UserDetails>(USER_REQUEST, {
  keepDataOn: ['REJECTED'],
  stateReducers: { [USER_REQUEST.INITSTATE]: (_state, _payload, initial) => initial },
});

export const getUserResponse = (state: RootState) => state.userReducer;
export const getUserInfo = (state: RootState) => state.userReducer.data;
export const isUserFetched = (state: RootState) => state.userReducer.fetched;

/** Names under which the web shop uses this code. */
export {
  clearUser as userRequestInitState,
  isUserFetched as getUserDetailsAvailableStatus,
  requestUserDetails as getUserDetails,
};
