/** The overlay that asks a guest to sign in, from wherever in the app, and what to go on with afterwards. */

import { LOGIN_SOURCE, SIGNIN_SIGNUP } from '@/config/actionTypes';
import { actionSlice, plainSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

/** What the shopper was about to do. It is finished once they are signed in. */
export interface LoginRequestData {
  /** "fav": add `productcode` to the favourites or remove it, as `type` says. */
  action?: 'fav' | 'link';
  /** "PDP reviews": open the review form again. */
  from?: 'fav' | 'PDP reviews';
  type?: 'ADD' | 'REMOVE';
  productcode?: string;
  /** The page that they were on their way to. */
  href?: string;
  requestedByPage?: 'cart' | 'Cart' | 'instoreCart';
  /** Reported with the basket that `requestedByPage` "cart" then fetches. */
  eventData?: object;
  /** Move this basket entry to the favourites. */
  isGuestMoveToFavourites?: boolean;
  /** Of the entry: a sign-in gives it another number. */
  code?: string;
  name?: string;
  quantity?: number;
  offerPrice?: number;
  baseProduct?: string;
  imageSrcUrl?: string;
}

interface SignInOverlay {
  openSignIn: boolean;
  /** The form for the mobile number, the only view that a phone has. */
  openSignUp: boolean;
  openForgotPass: boolean;
  /** Outlives the overlay: the steps that follow it still need to know. */
  data?: LoginRequestData;
}
type View = 'openSignIn' | 'openSignUp' | 'openForgotPass';

const CLOSED = { openSignIn: false, openSignUp: false, openForgotPass: false };
const AT_START: SignInOverlay = { ...CLOSED, data: {} };

/** A phone lets a second quick tap through to the screen below, which asks for the same again: what is open stays open. */
const toggle =
  (view: View) =>
  (state: SignInOverlay, data?: LoginRequestData): SignInOverlay =>
    state[view] ? state : { ...state, [view]: true, data };

const open =
  (view: View) =>
  (_state: SignInOverlay, data?: LoginRequestData): SignInOverlay => ({ ...CLOSED, [view]: true, data });

const overlay = actionSlice(AT_START, {
  toggleSignIn: [SIGNIN_SIGNUP.TOGGLE_SIGNIN, toggle('openSignIn')],
  toggleSignUp: [SIGNIN_SIGNUP.TOGGLE_SIGNUP, toggle('openSignUp')],
  openSignInFun: [SIGNIN_SIGNUP.OPEN_SIGNIN, open('openSignIn')],
  openSignUpFun: [SIGNIN_SIGNUP.OPEN_SIGNUP, open('openSignUp')],
  openForgotPassFun: [SIGNIN_SIGNUP.OPEN_FORGOT_PASS, open('openForgotPass')],
  closeSignUpSignIn: [SIGNIN_SIGNUP.CLOSE_SIGNIN_SIGNUP, ({ data }) => ({ ...CLOSED, data })],
});
export const signInSignUpReducer = overlay.reducer;
export const { toggleSignUp, openSignUpFun, closeSignUpSignIn } = overlay.actions;

const NOTHING: LoginRequestData = {};
export const getSignInSignUpReducer = (state: RootState) => state.signInSignUpReducer;
export const getSignInSignUpReducerData = (state: RootState) => state.signInSignUpReducer.data ?? NOTHING;

/** Where the login was asked for: a route's name, "Cart" or "membership". */
interface LoginSource {
  source: string | null;
}

export const loginSourceReducer = plainSlice<LoginSource>(
  { source: '' },
  {
    [LOGIN_SOURCE.SET]: (_state, { source = null }: Partial<LoginSource>) => ({ source }),
    [LOGIN_SOURCE.CLEAR]: () => ({ source: '' }),
  },
);

export const setLoginSource = (source?: string) => ({ type: LOGIN_SOURCE.SET, payload: { source } });
export const clearLoginSource = () => ({ type: LOGIN_SOURCE.CLEAR });

export const getLoginSource = (state: RootState) => state.loginSource.source ?? '';
