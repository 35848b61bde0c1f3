/** The services that sign shoppers in and out, and know who they are. */
import { commerceRequest, getSessionClient } from '@/services/http';
import type { LogoutAnswer, LogoutRequest } from '@/services/session/logout';
import type { Shopper } from '@/services/session/shopper';
import type { UserDetails } from '@/services/session/user';
import type {
  MobileEmailVerifyOtpPayload,
  SendOtpAnswer,
  VerifyMobileOtpResponse,
} from '../state/mobileLogin';
import type { EmailCheck, EmailCheckRequest, RegistrationRequest } from '../state/registration';
import { askWebShop, FROM_SCRIPT } from './webShop';

interface Asking {
  token: string;
}

const askForSignIn = <Answer>(resource: string, { token }: Asking, json: object) =>
  commerceRequest<Answer>({
    method: 'POST',
    path: ['user', 'mobilelogin', resource],
    query: { client_id: getSessionClient() },
    headers: FROM_SCRIPT,
    json,
    token,
  });

export const mobileLogin = ({ signInMobile }: { signInMobile: string }, guest: Asking) =>
  askForSignIn<SendOtpAnswer>('sendOTP', guest, { signInMobile });

export const mobileEmailVerifyOtp = (
  { signInMobile, mobileOTP }: MobileEmailVerifyOtpPayload,
  guest: Asking,
) => askForSignIn<VerifyMobileOtpResponse>('verifyMobileOTP', guest, { signInMobile, mobileOTP });

export const registerNewUser = (
  { signInMobile, mobileOTP, firstName, lastName, customerEmail, isKVZEnable }: RegistrationRequest,
  guest: Asking,
) =>
  askForSignIn<VerifyMobileOtpResponse>('registerUser', guest, {
    signInMobile,
    mobileOTP,
    firstName,
    lastName,
    ...(customerEmail && { customerEmail }),
    isKVZEnable,
  });

export const checkEmail = ({ customerEmail, signInMobile }: EmailCheckRequest) =>
  askWebShop<EmailCheck>(['mobilelogin', 'checkUserEmailExists'], { json: { customerEmail, signInMobile } });

/** A guest is nobody: the anonymous token would be taken for a shopper's. */
export const getUserDetails = (_: object, { user, token }: Pick<Shopper, 'user' | 'token'>) =>
  commerceRequest<UserDetails>({
    version: 'v3',
    path: ['users', 'current'],
    query: { fields: 'OPTIMIZED' },
    token: user === 'current' ? token : '',
  });

export const logout = (_: LogoutRequest, { token }: Asking) =>
  commerceRequest<LogoutAnswer>({
    method: 'POST',
    path: ['user', 'mobilelogin', 'logout'],
    query: { client_id: getSessionClient() },
    headers: { 'Content-Type': 'application/json' },
    token,
  });
