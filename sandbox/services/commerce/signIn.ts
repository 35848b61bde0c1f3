/** Sign-in by mobile number. The sandbox sends no text message: the one-time password (OTP) is always the same. */
import { Hono } from 'hono';
import type { SendOtpResponse, SignInResponse } from '@/features/auth/state/mobileLogin';
import type {
  EmailCheckRequest,
  EmailCheckResult,
  RegistrationRequest,
} from '@/features/auth/state/registration';
import type { LogoutResponse } from '@/services/session/logout';
import { settings } from '../../../settings/sandbox';
import { sandboxData } from '../../sandboxData';
import { createLoyaltyCardNumber, type Shopper } from '../../shoppers';
import { issueTokens } from '../../tokens';
import { type CommerceEnv, sendError } from './http';

const VALID_OTP = '12345';
const EXPIRED_OTP = '00000';
const MAX_ATTEMPTS = 3;

/** Mobile numbers that get no OTP, with the reason in the error response. */
const REJECTED_NUMBERS: { [signInMobile: string]: string } = {
  '+919000000011': 'MOBILE_LOGIN_RESEND_OTP_REQUEST_LIMIT_EXCEEDED',
  '+919000000012': 'USER_ACCOUNT_DISABLED',
  '+919000000013': 'ACCOUNT_DELETION_REQUESTED',
};

/** Email address of an old account, from before shoppers signed in by mobile number. */
const UNLINKED_EMAIL = 'meera.nair@mail.test';

const findShopperByMobile = (signInMobile: string) =>
  sandboxData.shoppers.find((shopper) => shopper.signInMobile === signInMobile);
const hasAccount = (email: string) => sandboxData.shoppers.some(({ uid }) => uid === email);

/** Checks an OTP, and counts the failed attempts. Returns an error code, or undefined if the OTP is right. */
function verifyOtp(signInMobile: string, otp: string) {
  const failedAttempts = sandboxData.failedOtpAttempts.get(signInMobile);
  const wasOtpRequested = failedAttempts !== undefined;
  if (failedAttempts === MAX_ATTEMPTS) return 'MOBILE_LOGIN_VERIFY_OTP_VERIFICATION_LIMIT_EXCEEDED';
  if (!wasOtpRequested || otp === EXPIRED_OTP) return 'EXPIRED_OTP_FOR_MOBILE_NUMBER_VERIFICATION';
  if (otp === VALID_OTP) return undefined;
  sandboxData.failedOtpAttempts.set(signInMobile, failedAttempts + 1);
  return 'WRONG_OTP_FOR_MOBILE_NUMBER_VERIFICATION';
}

function createSession(shopper: Shopper): SignInResponse {
  const { access_token: accessToken, refresh_token: refreshToken } = issueTokens(shopper);
  return { status: 'success', uid: shopper.uid, userToken: { accessToken, refreshToken } };
}

/**
 * Creates an account. If another account already has the email address, the new account gets a generated one instead.
 * It must not take over the other account, because nobody has verified that the address belongs to this shopper.
 */
function registerShopper({
  signInMobile,
  firstName,
  lastName,
  customerEmail,
  isKVZEnable: wantsLoyaltyCard,
}: RegistrationRequest) {
  const mobileNumber = signInMobile.slice(-10);
  // The customer key must not contain the mobile number, because the app sends the key to analytics.
  const customerPK = `879609315${String(sandboxData.shoppers.length).padStart(4, '0')}`;
  const isEmailAvailable = customerEmail && customerEmail !== UNLINKED_EMAIL && !hasAccount(customerEmail);
  const shopper: Shopper = {
    uid: isEmailAvailable ? customerEmail : `${mobileNumber}@${settings.generatedMailDomain}`,
    customerPK,
    firstName,
    lastName,
    signInMobile,
    gender: '',
    birthday: { day: '', month: '' },
    isEmployee: false,
    memberOf: [],
    loyalty: { cardNumber: wantsLoyaltyCard ? createLoyaltyCardNumber(customerPK) : '', points: 0 },
    credit: 0,
    cards: [],
    payLater: [],
    addresses: [],
    orders: [],
    wishlist: [],
  };
  sandboxData.shoppers.push(shopper);
  return shopper;
}

export const signInRoutes = new Hono<CommerceEnv>()
  .post('/sendOTP', async (c) => {
    const { signInMobile } = await c.req.json<{ signInMobile: string }>();
    const message = REJECTED_NUMBERS[signInMobile];
    if (message) return c.json<SendOtpResponse>({ status: 'failure', message });
    sandboxData.failedOtpAttempts.set(signInMobile, 0);
    return c.json<SendOtpResponse>({
      status: 'success',
      message: 'MOBILE_NUMBER_VERIFY_OTP_SENT',
      resendExpiryCounterInSeconds: 30,
    });
  })
  .post('/verifyMobileOTP', async (c) => {
    const { signInMobile, mobileOTP } = await c.req.json<{ signInMobile: string; mobileOTP: string }>();
    const message = verifyOtp(signInMobile, mobileOTP);
    if (message) return c.json<SignInResponse>({ status: 'failure', message });
    const shopper = findShopperByMobile(signInMobile);
    return c.json(shopper ? createSession(shopper) : { status: 'success', uid: '' });
  })
  .post('/registerUser', async (c) => {
    const request = await c.req.json<RegistrationRequest>();
    const message = verifyOtp(request.signInMobile, request.mobileOTP);
    if (message) return c.json<SignInResponse>({ status: 'failure', message });
    return c.json(createSession(findShopperByMobile(request.signInMobile) ?? registerShopper(request)));
  })
  .post('/logout', (c) =>
    c.var.shopper
      ? c.json<LogoutResponse>({ success: true })
      : sendError(c, 401, 'AccessDeniedError', 'Access is denied'),
  );

export const emailCheck = new Hono().post('/in/en/mobilelogin/checkUserEmailExists', async (c) => {
  const { customerEmail } = await c.req.json<EmailCheckRequest>();
  if (hasAccount(customerEmail)) {
    return c.json<EmailCheckResult>({ message: 'MOBILE_ALREADY_ASSOCIATE_TO_ACCOUNT' });
  }
  const isUnlinked = customerEmail === UNLINKED_EMAIL;
  return c.json<EmailCheckResult>({
    message: isUnlinked ? 'USER_PROFILE_EXISTS_BUT_NOT_LINKED' : 'USER_PROFILE_NOT_EXISTS',
  });
});
