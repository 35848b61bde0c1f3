/** The signed-in shopper. The record survives a restart. */
import { requestSlice } from '@/app/requestState';
import type { RootState } from '@/app/store/reducers';
import { USER_REQUEST } from '@/config/actionTypes';

export interface UserDetails {
  uid?: string;
  /** The customer's key; empty for a guest. */
  customerPK?: string;
  signInMobile?: string;
}

export const userReducer = requestSlice<UserDetails>(USER_REQUEST);

export const getUserResponse = (state: RootState) => state.userReducer;
