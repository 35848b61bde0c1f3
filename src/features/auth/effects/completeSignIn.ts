/** Turns a guest into a signed-in shopper once the services have accepted their code: completely, or not at all. */
import type { UnknownAction } from 'redux';
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { cart, cartApi } from '@/features/basket/api/cart';
import { mergeGuestCart } from '@/features/basket/effects/guestCart';
import { cartRequestSuccess, headerCartSuccessAfterCart } from '@/features/basket/state/headerCart';
import { personalisationGetGeoUserSegmentApi } from '@/features/location/api/userSegments';
import { personalisationGetGeoUserSegmentSuccess } from '@/features/location/state/userSegments';
import { landingPageApi } from '@/features/loyalty/api/landingPage';
import { landingPageSuccess } from '@/features/loyalty/state/landingPage';
import { type UserDetails, userRequestInit, userRequestSuccess } from '@/services/session/user';
import { setKey } from '@/services/storage';
import { getUserDetails } from '../api/signIn';
import { showWelcomePrompt } from '../state/loginPrompt';
import {
  clearMobileEmailVerifyOtp,
  DIALLING_CODE,
  mobileLoginClear,
  type UserToken,
} from '../state/mobileLogin';

interface SignIn {
  userToken?: UserToken;
  /** A shopper who has just registered has none yet. */
  hasSegments: boolean;
  /** What closes the pages that the shopper signed in with. */
  closing: readonly UnknownAction[];
}

export function* completeSignIn({ userToken, hasSegments, closing }: SignIn): SagaGenerator<UserDetails> {
  const { accessToken = '', refreshToken = '' } = userToken ?? {};
  yield* put(userRequestInit());

  // Nothing is kept until the last answer is in, so a line that breaks leaves a guest who can try again.
  const shopper = { user: 'current', token: accessToken } as const;
  const ownCart = yield* call(cartApi, shopper);
  const user = yield* call(getUserDetails, {}, shopper);
  const { uid, customerPK, signInMobile } = user;
  if (!uid || !customerPK || !signInMobile) throw new Error('The record names no shopper');
  const mergedCart = yield* mergeGuestCart(ownCart, { uid, token: accessToken });
  const { code = '' } = mergedCart;
  const count = yield* call(cart, { cartId: code }, shopper);
  const segments = hasSegments
    ? yield* call(personalisationGetGeoUserSegmentApi, {}, { status: { userEmail: uid }, token: accessToken })
    : undefined;
  const landingPage = yield* call(landingPageApi, { userId: uid }, shopper);

  const session = {
    _kvnub: code,
    _kvnemail: uid,
    _kvnmobile: signInMobile.replace(DIALLING_CODE, ''),
    _kvnuemp: String(Boolean(user.isEmployee)),
    loginType: 'mobile',
    _kvnuh: user.userGroupsHash ?? '',
    _kvzid: user.loyaltyCardNumber ?? '',
    loggedIn_refresh_token: refreshToken,
    // From here on requests go out in the shopper's name.
    loggedIn_access_token: accessToken,
  };
  for (const [key, value] of Object.entries(session)) yield* call(setKey, key, value);

  yield* put(cartRequestSuccess(mergedCart));
  yield* put(headerCartSuccessAfterCart(count));
  if (segments) yield* put(personalisationGetGeoUserSegmentSuccess(segments));
  yield* put(landingPageSuccess(landingPage));
  for (const action of closing) yield* put(action);
  yield* put(clearMobileEmailVerifyOtp());
  yield* put(mobileLoginClear());
  yield* put(userRequestSuccess(user));
  yield* put(showWelcomePrompt({ showWelcomePrompt: true }));
  return user;
}
