/** The signed-in shopper. The record survives a restart. */

import { USER_REQUEST } from '@/config/actionTypes';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface UserDetails {
  /** Names the shopper in the services' addresses; has the form of an e-mail address. */
  uid?: string;
  /** The customer's key; empty for a guest. */
  customerPK?: string;
  firstName?: string;
  lastName?: string;
  email?: string;
  /** "+91" and ten digits. */
  signInMobile?: string;
  isEmployee?: boolean;
  /** Holds the shop's paid membership. */
  isLoyal?: boolean;
  /** "LINKED" when the loyalty card belongs to this account. */
  loyaltyStatus?: string;
  loyaltyCardNumber?: string;
  userGroupsHash?: string;
  /** The account has no e-mail address of the shopper's own yet. */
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
  start: getUserDetails,
  success: userRequestSuccess,
  failure: userRequestFailure,
} = requestActions<UserRequest, UserDetails>(USER_REQUEST);
export const userRequestInitState = () => ({ type: USER_REQUEST.INITSTATE });

/** Who is signed in stays known when their record can't be had anew: without it, screens would take them for a guest. */
export const userReducer = requestSlice<UserDetails>(USER_REQUEST, {
  keepDataOn: ['REJECTED'],
  cases: { [USER_REQUEST.INITSTATE]: (_state, _payload, initial) => initial },
});

export const getUserResponse = (state: RootState) => state.userReducer;
export const getUserInfo = (state: RootState) => state.userReducer.data;
export const getUserDetailsAvailableStatus = (state: RootState) => state.userReducer.fetched;
