/** Texts of the sign-in, by language. */
import { runtimePageProps } from '@/config/build';

/**
 * The outer key is the language. Form fields group their label with their error messages, while
 * other texts are plain strings. Several texts are only the start of a sentence: `resendOtp` and
 * `resendOtpAttempts` end in "in" and need the remaining time after them, and
 * `agreementMobileLogin` needs `terms`. The digit counts are written out, so they must change
 * together with the code's five fields in `VerifyOtpRequest` and the ten digits of `signInMobile`.
 */
const TEXTS = {
  en: {
    signUporSignIn: 'Sign up or Sign in',
    accountBenefits: 'Enjoy the convenience of a single account across all participating brands',
    mobileNumber: {
      label: 'Mobile Number',
      reqMsg: 'Please enter mobile number',
      invalidMsg: 'Please enter a valid 10-digit mobile number.',
    },
    continue: 'Continue',
    agreementMobileLogin: 'By creating your account you agree to our',
    terms: 'Terms and Conditions',

    verifywithOtp: 'Verify with OTP',
    mobileVerifyChange: 'Change?',
    resendOtp: "We've sent your code. Try again in",
    resendOtpAttempts: "We've re-sent your code. please try again in",
    resendOtpNow: "Didn't get it? resend",
    otpExpired: 'This verification code has expired, please try again.',
    otpRequired: 'Please enter the complete 5-digit verification code to confirm',
    tooManyAttempts: "You've exceeded the number of resend/verification attempts. Please try again later.",
    wrongOtp: 'Please enter the correct 5-digit verification code to continue',
    userDisabled: 'User disabled',

    linkYourAccount: 'Link your account',
    linkYourAccountdetails:
      "Existing User please login to your account to link your account to your phone number. it's one life time process",
    email: {
      label: 'Your Email',
      reqMsg: 'Please enter your email',
      invalidMsg: 'Please enter a valid email address',
    },
    emailAlreadyAssociated: 'This account is already linked to a different mobile number',
    proceed: 'Proceed',

    nameFormTitle: 'How do we address you?',
    firstName: {
      label: 'First Name',
      reqMsg: 'Enter your first name',
      invalidAlphabet: 'Please enter alphabets only',
    },
    lastName: {
      label: 'Last Name',
      reqMsg: 'Enter your last name',
      invalidAlphabet: 'Please enter alphabets only',
    },
    joinRewards: 'Enroll me for Kelvara Rewards',
    mobileOtpExpired: 'Registration failed due to expired mobile OTP, try registering again.',

    personalised: 'For a richer experience',
    login: 'Login',
    welcome: 'Welcome',
  },
};

/**
 * Looked up once, when this module is first loaded, so a later change of `lang` has no effect on
 * it. The language must be a key of `TEXTS`; for any other value this is `undefined`, and reading
 * a text from it throws.
 */
export const authTexts = TEXTS[runtimePageProps.lang];
