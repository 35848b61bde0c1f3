import { REFERRAL_APPLY_REQUEST, REFERRAL_REQUEST } from '@/config/actionTypes';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';

export interface ReferralDiscount {
  signUpMessage?: string;
}

export const {
  init: referralRequestInit,
  start: referralRequest,
  success: referralRequestSuccess,
  failure: referralRequestFailure,
} = requestActions<object, ReferralDiscount>(REFERRAL_REQUEST);

export const referralReducer = requestSlice<ReferralDiscount>(REFERRAL_REQUEST);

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
} = requestActions<ReferralApplyRequest, object>(REFERRAL_APPLY_REQUEST);

export const referralApplyReducer = requestSlice<object>(REFERRAL_APPLY_REQUEST);
