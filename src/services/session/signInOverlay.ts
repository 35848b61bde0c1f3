/** The overlay in which a guest signs in, and what the app does for them afterwards. */

import { LOGIN_SOURCE, SIGNIN_SIGNUP } from '@/config/actionTypes';
import { createSlice, createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

/** Describes what the guest wanted to do when the overlay opened. The app continues with it after the sign-in. */
export interface SignInReason {
  /** "fav": add `productcode` to the favourites or remove it, depending on `type`. */
  action?: 'fav' | 'link';
  /** "PDP reviews": open the review form again. */
  from?: 'fav' | 'PDP reviews';
  type?: 'ADD' | 'REMOVE';
  productcode?: string;
  /** The page that the shopper wanted to open. */
  href?: string;
  requestedByPage?: 'cart' | 'Cart' | 'instoreCart';
  /** Analytics event to report when the cart is loaded after a sign-in that started on the basket page. */
  eventData?: object;
  /** If true, the guest wanted to move a product from the basket to the favourites. The next fields describe it. */
  isGuestMoveToFavourites?: boolean;
  /** Code of this product. The number of its cart entry can't be used, because it changes with the sign-in. */
  code?: string;
  name?: string;
  quantity?: number;
  offerPrice?: number;
  baseProduct?: string;
  imageSrcUrl?: string;
}

interface SignInOverlay {
  openSignIn: boolean;
  /** Shows the form for the mobile number. The app only uses this view, the other two belong to the web shop. */
  openSignUp: boolean;
  openForgotPass: boolean;
  /** Isn't removed when the overlay closes, because the steps after the sign-in need it. */
  data?: SignInReason;
}
type SignInView = 'openSignIn' | 'openSignUp' | 'openForgotPass';

const ALL_CLOSED = { openSignIn: false, openSignUp: false, openForgotPass: false };
const INITIAL_STATE: SignInOverlay = { ...ALL_CLOSED, data: {} };

/**
 * Creates a reducer that opens a view. If the view is already open, nothing changes, because a quick second tap can
 * reach the page behind the overlay. Its data must not replace the data of the first tap.
 */
const createOpenerIfClosed =
  (view: SignInView) =>
  (state: SignInOverlay, data?: SignInReason): SignInOverlay =>
    state[view] ? state : { ...state, [view]: true, data };

/** Opens a view and closes the others. */
const createOpener =
  (view: SignInView) =>
  (_state: SignInOverlay, data?: SignInReason): SignInOverlay => ({ ...ALL_CLOSED, [view]: true, data });

const overlaySlice = createSliceWithActions(INITIAL_STATE, {
  toggleSignIn: [SIGNIN_SIGNUP.TOGGLE_SIGNIN, createOpenerIfClosed('openSignIn')],
  toggleSignUp: [SIGNIN_SIGNUP.TOGGLE_SIGNUP, createOpenerIfClosed('openSignUp')],
  openSignInFun: [SIGNIN_SIGNUP.OPEN_SIGNIN, createOpener('openSignIn')],
  openSignUpFun: [SIGNIN_SIGNUP.OPEN_SIGNUP, createOpener('openSignUp')],
  openForgotPassFun: [SIGNIN_SIGNUP.OPEN_FORGOT_PASS, createOpener('openForgotPass')],
  closeSignUpSignIn: [SIGNIN_SIGNUP.CLOSE_SIGNIN_SIGNUP, ({ data }) => ({ ...ALL_CLOSED, data })],
});
export const signInSignUpReducer = overlaySlice.reducer;
export const { toggleSignUp, openSignUpFun, closeSignUpSignIn } = overlaySlice.actions;

const NO_DATA: SignInReason = {};
export const getSignInOverlay = (state: RootState) => state.signInSignUpReducer;
export const getSignInReason = (state: RootState) => state.signInSignUpReducer.data ?? NO_DATA;

/** The page on which the shopper started to sign in: the name of a route, "Cart" or "membership". */
interface LoginSource {
  source: string | null;
}

export const loginSourceReducer = createSlice<LoginSource>(
  { source: '' },
  {
    [LOGIN_SOURCE.SET]: (_state, { source = null }: Partial<LoginSource>) => ({ source }),
    [LOGIN_SOURCE.CLEAR]: () => ({ source: '' }),
  },
);

export const setLoginSource = (source?: string) => ({ type: LOGIN_SOURCE.SET, payload: { source } });
export const clearLoginSource = () => ({ type: LOGIN_SOURCE.CLEAR });

export const getLoginSource = (state: RootState) => state.loginSource.source ?? '';

/** Names under which the web shop uses this code. */
export {
  getSignInOverlay as getSignInSignUpReducer,
  getSignInReason as getSignInSignUpReducerData,
  type SignInReason as LoginRequestData,
};
