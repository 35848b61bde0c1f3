/** State of the web shop's sign-in forms. No screen of the app uses it. */
import {
  FACEBOOK_API,
  FORGOT_PASS_REQUEST,
  LOGIN_API,
  SIGNUP_REQUEST,
  WEBVIEW_AUTHENTICATION,
} from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';

export interface PasswordLoginRequest {
  email: string;
  password: string;
  keepLoggedIn?: boolean;
  captcha?: string;
}

/**
 * A successful response may be a string or an object, so narrow its type before reading fields.
 */
export const {
  init: loginInit,
  start: login,
  success: loginSuccess,
  failure: loginFailure,
} = createRequestActions<PasswordLoginRequest, string | object>(LOGIN_API);
export const setLoginSessionFlag = () => ({ type: LOGIN_API.SESSION });

/**
 * The second type argument describes the fields added to the usual request state; `extraFields`
 * gives their starting values.
 */
export const loginReducer = createRequestSlice<string | object, { session: boolean; noOfAttempt: number }>(
  LOGIN_API,
  {
    extraFields: { session: false, noOfAttempt: 0 },
    stateReducers: {
      // Only raises the flag; none of the reducers listed here lowers it.
      [LOGIN_API.SESSION]: (state) => ({ ...state, session: true }),
      // INIT has no entry here, so the count runs across attempts: INIT, failure, INIT, failure
      // gives 0, 1, 1, 2.
      [LOGIN_API.REJECTED]: (state) => ({ ...state, noOfAttempt: state.noOfAttempt + 1 }),
    },
  },
);

/**
 * `captcha` is required here but optional for the login. The hyphen in `signup-password` means it
 * can only be read with brackets.
 */
export interface SignUpRequest {
  email: string;
  'signup-password': string;
  subscribeNewsLetter?: boolean;
  captcha: string;
  /** Without the dialling code. */
  mobileNumber: string;
  firstname: string;
  lastname: string;
}

export interface SignUpResponse {
  isEmployee?: boolean;
}

export const {
  init: signUpInit,
  start: signUp,
  success: signUpSuccess,
  failure: signUpFailure,
} = createRequestActions<SignUpRequest, SignUpResponse>(SIGNUP_REQUEST);
export const signUpClear = () => ({ type: SIGNUP_REQUEST.CLEAR });

export const signUpReducer = createRequestSlice<SignUpResponse>(SIGNUP_REQUEST);

export interface ForgotPassResponse {
  forgotPasswordCount?: number;
}

export const {
  init: forgotPassInit,
  start: postForgotPass,
  success: forgotPassSuccess,
  failure: forgotPassFailure,
} = createRequestActions<{ email: string }, ForgotPassResponse>(FORGOT_PASS_REQUEST);

/**
 * The count has two sources: failures add to it locally, while a success replaces it with a number
 * based on the response.
 */
export const forgotPassReducer = createRequestSlice<ForgotPassResponse, { noOfAttempt: number }>(
  FORGOT_PASS_REQUEST,
  {
    extraFields: { noOfAttempt: 0 },
    stateReducers: {
      // Starts again at zero, unlike the login's count, so a failure that follows its own INIT
      // always gives 1.
      [FORGOT_PASS_REQUEST.INIT]: (state) => ({ ...state, noOfAttempt: 0 }),
      [FORGOT_PASS_REQUEST.REJECTED]: (state) => ({ ...state, noOfAttempt: state.noOfAttempt + 1 }),
      // Relies on the response already being in `state.data` when this runs. A
      // `forgotPasswordCount` of 2 gives 3, whatever was counted before; a missing one counts as 0
      // and gives 1.
      [FORGOT_PASS_REQUEST.FULFILLED]: (state) => ({
        ...state,
        noOfAttempt: (state.data.forgotPasswordCount ?? 0) + 1,
      }),
    },
  },
);

export const {
  init: facebookLoginInit,
  start: facebookLogin,
  success: facebookLoginSuccess,
  failure: facebookLoginFailure,
} = createRequestActions<{ facebook_token: string }, string | object>(FACEBOOK_API);

export const facebookReducer = createRequestSlice<string | object>(FACEBOOK_API);

/**
 * Carries two different tokens, both plain strings, so the compiler won't notice if they are
 * swapped. `cookies` maps each cookie's name to its value.
 */
export interface WebviewAuthenticationRequest {
  /** Token of the shopper's session in the web shop. */
  token: string;
  /** Token for the backend's API. */
  access_token: string;
  webViewAppId?: string;
  cookies: Record<string, string>;
}

export const {
  init: webviewAuthenticationInit,
  start: webviewAuthentication,
  success: webviewAuthenticationSuccess,
  failure: webviewAuthenticationFailure,
} = createRequestActions<WebviewAuthenticationRequest, object>(WEBVIEW_AUTHENTICATION);

/** Stores `true` instead of the error's details. */
export const webviewAuthenticationReducer = createRequestSlice<object, object, true>(WEBVIEW_AUTHENTICATION, {
  stateReducers: { [WEBVIEW_AUTHENTICATION.REJECTED]: (state) => ({ ...state, error: true }) },
});

/** Names under which the web shop uses this code. */
export { setLoginSessionFlag as sessionInit };
