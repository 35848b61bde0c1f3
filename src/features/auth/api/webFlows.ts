/** Requests of the web shop's sign-in forms and of its referral programme. No screen of the app sends them. */
import { getApiBaseUrl } from '@/config/apiConfig';
import { BUILD_CONCEPT } from '@/config/build';
import { buildUrl, getOAuthClientId, request, sendBackendRequest } from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type { Shopper } from '@/services/session/shopper';
import type {
  EmailOtpRequest,
  LinkedAccount,
  LinkUserRequest,
  VerifyEmailOtpRequest,
  VerifyOtpRequest,
} from '../state/accountLinking';
import { DIALLING_CODE, type SendOtpResponse } from '../state/mobileLogin';
import type { ReferralApplyRequest, ReferralDiscount } from '../state/referral';
import type {
  ForgotPassResponse,
  PasswordLoginRequest,
  SignUpRequest,
  SignUpResponse,
  WebviewAuthenticationRequest,
} from '../state/webSignIn';
import { getFromWebShop, postToWebShop } from './webShop';

export const login = ({ email, password, keepLoggedIn, captcha }: PasswordLoginRequest) =>
  postToWebShop<string | object>(['j_spring_security_check'], {
    form: {
      j_username: email,
      j_password: password,
      keeplogin: keepLoggedIn ? 'on' : undefined,
      captcha: captcha || undefined,
    },
    textAllowed: true,
  });

export const signUp = (shopper: SignUpRequest) =>
  postToWebShop<SignUpResponse>(['login', 'json', 'register'], {
    json: {
      email: shopper.email,
      pwd: shopper['signup-password'],
      subscribeNewsLetter: shopper.subscribeNewsLetter ?? false,
      'g-recaptcha-response': shopper.captcha,
      mobileNumberField: shopper.mobileNumber,
      mobileNumber: DIALLING_CODE + shopper.mobileNumber,
      firstName: shopper.firstname,
      lastName: shopper.lastname,
    },
  });

export const requestPasswordReset = ({ email }: { email: string }) =>
  postToWebShop<ForgotPassResponse>(['login', 'pw', 'request', 'async'], { form: { email } });

export const signInWithFacebook = ({ facebook_token }: { facebook_token: string }, { token }: Shopper) =>
  sendBackendRequest<string | object>({
    method: 'POST',
    path: ['customer', 'login', 'facebook'],
    query: { client_id: getOAuthClientId() },
    headers: { facebook_token },
    token,
    textAllowed: true,
  });

export const sendMobileOtp = ({ otp }: { otp: string }) =>
  getFromWebShop<object>(['my-account', 'user', 'mobile', 'requestOtp'], {
    query: { mobileNumber: otp },
    isRepeatable: false,
  });

export const verifyOtp = ({ otp1, otp2, otp3, otp4, otp5, mobileNumber }: VerifyOtpRequest) =>
  postToWebShop<object>(['my-account', 'user', 'mobile', 'verifyOtp'], {
    form: { otp: otp1 + otp2 + otp3 + otp4 + otp5, mobileNumber },
  });

export const linkUser = (account: LinkUserRequest) => {
  const { signInMobile, mobileOTP, customerEmail, password, isOTPVerified } = account;
  const json = { signInMobile, mobileOTP, customerEmail, password, isOTPVerified };
  return postToWebShop<LinkedAccount>(['mobilelogin', 'linkUser'], { json });
};

export const sendEmailOtp = ({ signInMobile, customerEmail }: EmailOtpRequest) =>
  postToWebShop<SendOtpResponse>(['mobilelogin', 'forgetPassword'], {
    json: { signInMobile, customerEmail },
  });

export const verifyEmailOtp = (account: VerifyEmailOtpRequest) => {
  const { signInMobile, customerEmail, forgetPasswordOTP, mobileOTP } = account;
  const json = { signInMobile, customerEmail, forgetPasswordOTP, mobileOTP };
  return postToWebShop<LinkedAccount>(['mobilelogin', 'verifyEmailOTP'], { json });
};

const getGuestToken = ({ user, token }: Shopper) => (user === 'anonymous' ? token : undefined);

export const fetchReferralDiscount = (_: object, shopper: Shopper) =>
  sendBackendRequest<ReferralDiscount>({
    path: ['referral', 'getReferralDiscount'],
    query: {},
    token: getGuestToken(shopper),
    textAllowed: true,
  });

export const fetchReferralEligibility = (
  { userId, cartId, referralCode }: ReferralApplyRequest,
  shopper: Shopper,
) =>
  sendBackendRequest<object>({
    path: ['users', userId, ...(cartId ? ['carts', cartId] : []), referralCode, 'getUserReferralEligibility'],
    query: {},
    token: getGuestToken(shopper),
    textAllowed: true,
  });

/** Checks whether the shopper's session in the web shop is still valid. */
export const fetchWebShopSessionStatus = ({
  token,
  webViewAppId = '',
  cookies,
}: WebviewAuthenticationRequest) =>
  request<{ success?: boolean }>(
    buildUrl(getApiBaseUrl(BUILD_CONCEPT), ['hybrid'], { appId: webViewAppId, uiel: webViewAppId }),
    { headers: { 'Content-Type': 'application/json', Cookie: stringifyCookie(cookies), value: token } },
  );

/** Names under which the web shop uses this code. */
export {
  fetchReferralDiscount as referralApi,
  fetchReferralEligibility as referralApplyApi,
  fetchWebShopSessionStatus as webviewAuthenticationApi,
  requestPasswordReset as forgotPass,
  sendMobileOtp as sendOtp,
  signInWithFacebook as facebook,
  verifyEmailOtp as emailVerifyOtp,
};
