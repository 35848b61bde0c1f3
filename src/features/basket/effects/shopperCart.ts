/** Finds the shopper's cart, or makes one. */
import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { COOKIE_NAME_FOR_PIN_CODE } from '@/config/appConstants';
import { getErrorType, toApiFailure } from '@/services/http';
import { getCurrentShopper, isTokenError, type Shopper, tokenErrorSaga } from '@/services/session/shopper';
import { getKey, removeItem, setKey } from '@/services/storage';
import { cartApi } from '../api/cart';
import {
  type CartInfo,
  cartRequestSuccess,
  getCartInfoData,
  getHeaderCartResponse,
  resetCartInfoState,
} from '../state/headerCart';

/** Two adds that find no cart must not make one each: the first thing would be lost. */
const pendingCarts = new Map<string, Promise<CartInfo>>();

function createCartOnce(owner: { user: string; token: string }, pincode?: string) {
  const key = `${owner.user} ${owner.token}`;
  const cart = pendingCarts.get(key) ?? cartApi(owner, pincode).finally(() => pendingCarts.delete(key));
  pendingCarts.set(key, cart);
  return cart;
}

export interface CartIds {
  /** What the cart goes by where things are put into it. */
  id: string;
  /** What it goes by where they are counted. */
  countId: string;
}

const getCartIds = ({ user }: Pick<Shopper, 'user'>, { code = '', guid = '' }: CartInfo): CartIds =>
  user === 'anonymous' ? { id: guid, countId: guid } : { id: code, countId: guid };

/** `owner`: who the cart is for, as the services' addresses name them. */
export function* findOrCreateCart({ user, token }: Shopper, owner: string): SagaGenerator<CartIds> {
  const stored = yield* call(getKey<string>, '_kvnub');
  if (stored && user === 'anonymous') return { id: stored, countId: stored };
  const { data: known } = yield* select(getHeaderCartResponse);
  if (stored && known.code) {
    yield* call(setKey, '_kvnub', known.code);
    return getCartIds({ user }, known);
  }
  const pincode = user === 'anonymous' ? yield* call(getKey<string>, COOKIE_NAME_FOR_PIN_CODE) : '';
  const made = yield* call(createCartOnce, { user: owner, token }, pincode);
  const ids = getCartIds({ user }, made);
  yield* call(setKey, '_kvnub', ids.id);
  yield* put(cartRequestSuccess(made));
  return ids;
}

/** A signed-in shopper's cart may be another one than the phone remembers, or knows of: they shop elsewhere too. */
export function* updateStoredCartId(isKnownLost = false): SagaGenerator<void> {
  const { status, user, token } = yield* getCurrentShopper();
  if (user === 'anonymous') return;
  const known = isKnownLost ? undefined : yield* select(getCartInfoData);
  const pincode = yield* call(getKey<string>, COOKIE_NAME_FOR_PIN_CODE);
  const own = known?.code ? known : yield* call(cartApi, { user, token }, pincode);
  if (own !== known) yield* put(cartRequestSuccess(own));
  if (own.code && own.code !== status._kvnub) yield* call(setKey, '_kvnub', own.code);
}

/** Of a cart that the services have dissolved or given up nothing is known any more. */
export function* forgetCart(): SagaGenerator<void> {
  yield* call(removeItem, '_kvnub');
  yield* put(resetCartInfoState());
}

/** A token that has run out, or a cart that the services have given up: both are mended by another one. */
export function* retryWithNewTokenOrCart<Result>(work: () => SagaGenerator<Result>): SagaGenerator<Result> {
  try {
    return yield* work();
  } catch (error) {
    if (isTokenError(error)) yield* tokenErrorSaga();
    else if (['CartError', 'ForbiddenError'].includes(getErrorType(toApiFailure(error)))) yield* forgetCart();
    else throw error;
  }
  return yield* work();
}
