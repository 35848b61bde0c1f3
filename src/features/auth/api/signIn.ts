/** Backend requests that sign shoppers in and out, and load their details. */
import { getOAuthClientId, sendBackendRequest } from '@/services/http';
import type { LogoutRequest, LogoutResponse } from '@/services/session/logout';
import type { Shopper } from '@/services/session/shopper';
import type { UserDetails } from '@/services/session/user';
import type { CodeCheckRequest, SendOtpResponse, SignInResponse } from '../state/mobileLogin';
import type { EmailCheckRequest, EmailCheckResult, RegistrationRequest } from '../state/registration';
import { AJAX_HEADERS, postToWebShop } from './webShop';

interface RequestToken {
  token: string;
}

const sendSignInRequest = <Response>(resource: string, { token }: RequestToken, json: object) =>
  sendBackendRequest<Response>({
    method: 'POST',
    path: ['user', 'mobilelogin', resource],
    query: { client_id: getOAuthClientId() },
    headers: AJAX_HEADERS,
    json,
    token,
  });

export const requestSignInCode = ({ signInMobile }: { signInMobile: string }, guest: RequestToken) =>
  sendSignInRequest<SendOtpResponse>('sendOTP', guest, { signInMobile });

export const verifySignInCode = ({ signInMobile, mobileOTP }: CodeCheckRequest, guest: RequestToken) =>
  sendSignInRequest<SignInResponse>('verifyMobileOTP', guest, { signInMobile, mobileOTP });

export const registerNewUser = (
  { signInMobile, mobileOTP, firstName, lastName, customerEmail, isKVZEnable }: RegistrationRequest,
  guest: RequestToken,
) =>
  sendSignInRequest<SignInResponse>('registerUser', guest, {
    signInMobile,
    mobileOTP,
    firstName,
    lastName,
    ...(customerEmail && { customerEmail }),
    isKVZEnable,
  });

export const checkEmail = ({ customerEmail, signInMobile }: EmailCheckRequest) =>
  postToWebShop<EmailCheckResult>(['mobilelogin', 'checkUserEmailExists'], {
    json: { customerEmail, signInMobile },
  });

/** For guests, sends no token, because the backend would mistake their anonymous token for that of a shopper. */
export const fetchUserDetails = (_: object, { user, token }: Pick<Shopper, 'user' | 'token'>) =>
  sendBackendRequest<UserDetails>({
    version: 'v3',
    path: ['users', 'current'],
    query: { fields: 'OPTIMIZED' },
    token: user === 'current' ? token : '',
  });

export const logout = (_: LogoutRequest, { token }: RequestToken) =>
  sendBackendRequest<LogoutResponse>({
    method: 'POST',
    path: ['user', 'mobilelogin', 'logout'],
    query: { client_id: getOAuthClientId() },
    headers: { 'Content-Type': 'application/json' },
    token,
  });

/** Names under which the web shop uses this code. */
export {
  fetchUserDetails as getUserDetails,
  requestSignInCode as mobileLogin,
  verifySignInCode as mobileEmailVerifyOtp,
};
