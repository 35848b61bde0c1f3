/*
 * Holds the actions and state of two separate referral requests: one reads the discount's sign-up
 * message, the other applies a referral code for a user. Neither passes data to the other, so the
 * caller supplies the code and ids. Each reducer must share its action type constant with its
 * creators, or it won't react to them.
 */
import { REFERRAL_APPLY_REQUEST, REFERRAL_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';

export interface ReferralDiscount {
  signUpMessage?: string;
}

export const {
  init: referralRequestInit,
  start: referralRequest,
  success: referralRequestSuccess,
  failure: referralRequestFailure,
} = createRequestActions<object, ReferralDiscount>(REFERRAL_REQUEST);

export const referralReducer = createRequestSlice<ReferralDiscount>(REFERRAL_REQUEST);

/**
 * `userId` is required, so the user must be known first; the cart may be left out.
 */
export interface ReferralApplyRequest {
  referralCode: string;
  userId: string;
  cartId?: string;
}

export const {
  init: referralApplyRequestInit,
  start: referralApplyRequest,
  success: referralApplyRequestSuccess,
  failure: referralApplyRequestFailure,
} = createRequestActions<ReferralApplyRequest, object>(REFERRAL_APPLY_REQUEST);

export const referralApplyReducer = createRequestSlice<object>(REFERRAL_APPLY_REQUEST);
