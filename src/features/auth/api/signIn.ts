/** The services that sign shoppers in and out, and know who they are. */
import { addressOf, commerceRequest, getSessionClient, request } from '@/app/http';
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import type { LogoutAnswer, LogoutRequest } from '../state/logout';
import type {
  MobileEmailVerifyOtpPayload,
  SendOtpAnswer,
  VerifyMobileOtpResponse,
} from '../state/mobileLogin';
import type { EmailCheck, EmailCheckRequest, RegistrationRequest } from '../state/registration';
import type { UserDetails } from '../state/user';

interface Guest {
  anonymousToken: string;
}
interface SignedIn {
  token: string;
}

const SCRIPT = { 'X-Requested-With': 'XMLHttpRequest' };

const askForSignIn = <Answer>(resource: string, { anonymousToken }: Guest, json: object) =>
  commerceRequest<Answer>({
    method: 'POST',
    path: ['user', 'mobilelogin', resource],
    query: { client_id: getSessionClient() },
    headers: SCRIPT,
    json,
    token: anonymousToken,
  });

export const mobileLogin = ({ signInMobile }: { signInMobile: string }, guest: Guest) =>
  askForSignIn<SendOtpAnswer>('sendOTP', guest, { signInMobile });

export const mobileEmailVerifyOtp = (
  { signInMobile, mobileOTP }: MobileEmailVerifyOtpPayload,
  guest: Guest,
) => askForSignIn<VerifyMobileOtpResponse>('verifyMobileOTP', guest, { signInMobile, mobileOTP });

export const registerNewUser = (
  { signInMobile, mobileOTP, firstName, lastName, customerEmail, isKVZEnable }: RegistrationRequest,
  guest: Guest,
) =>
  askForSignIn<VerifyMobileOtpResponse>('registerUser', guest, {
    signInMobile,
    mobileOTP,
    firstName,
    lastName,
    ...(customerEmail && { customerEmail }),
    isKVZEnable,
  });

/** A resource of the web shop itself, which asks for no token. */
export const checkEmail = ({ customerEmail, signInMobile }: EmailCheckRequest) => {
  const { country, lang } = runtimePageProps;
  return request<EmailCheck>(
    addressOf(getApiBaseUrl(BUILD_CONCEPT), [country, lang, 'mobilelogin', 'checkUserEmailExists']),
    { method: 'POST', headers: SCRIPT, json: { customerEmail, signInMobile } },
  );
};

export const getUserDetails = (_: object, { token }: SignedIn) =>
  commerceRequest<UserDetails>({
    version: 'v3',
    path: ['users', 'current'],
    query: { fields: 'OPTIMIZED' },
    token,
  });

export const logout = (_: LogoutRequest, { token }: SignedIn) =>
  commerceRequest<LogoutAnswer>({
    method: 'POST',
    path: ['user', 'mobilelogin', 'logout'],
    query: { client_id: getSessionClient() },
    headers: { 'Content-Type': 'application/json' },
    token,
  });
