/** Loads the cart and its delivery details, above all after a change of the cart. */
import { call, put, race, type SagaGenerator } from 'typed-redux-saga';
import {
  COOKIE_NAME_FOR_PIN_CODE,
  GET_CART_DETAILS_API_METHOD_NAME,
  PINCODE_DETAILS_API_METHOD_NAME,
} from '@/config/appConstants';
import { fetchPincodeDetails } from '@/features/location/api/pinDetails';
import type { PinDetails } from '@/features/location/state/pinDetails';
import { ApiError, getBackendError, toApiFailure } from '@/services/http';
import { getCurrentShopper, requestAsShopper, type Shopper } from '@/services/session/shopper';
import { readStoredValue } from '@/services/storage';
import { delayWhileAwake } from '@/services/withTimeout';
import { cartDetailsApi } from '../api/cart';
import { replaceCart } from '../state/cart';
import type { CartResponse } from '../state/cartResponse';
import { toFormattedCart } from '../state/formattedCart';
import { updateHeaderCart } from '../state/headerCart';
import type { CartStep } from './cartChanges';
import { CART_ID_KEY, updateStoredCartId } from './shopperCart';

export const getStoredPincode = () => call(readStoredValue<string>, COOKIE_NAME_FOR_PIN_CODE);

/**
 * Fetches the delivery details for the stored pincode. Returns undefined if the shopper hasn't entered a pincode yet.
 */
export function* fetchDeliveryDetails(): SagaGenerator<PinDetails | undefined> {
  const pincode = yield* getStoredPincode();
  if (!pincode) return undefined;
  return yield* requestAsShopper(fetchPincodeDetails, { pincode, page: 'Cart' });
}

export const isPincodeNotServed = (error: unknown) =>
  getBackendError(toApiFailure(error)).message === 'pincode.conversion.exception';

const cartByStoredIdApi = ({ pincode }: { pincode?: string }, shopper: Shopper) => {
  const { _kvnub: cartId } = shopper.status;
  return cartDetailsApi({ cartId, pincode }, shopper);
};

/** Fetches the cart whose id is stored on this phone. The response is empty if that cart no longer exists. */
export function* fetchCartByStoredId(): SagaGenerator<CartResponse> {
  return yield* requestAsShopper(cartByStoredIdApi, { pincode: yield* getStoredPincode() });
}

/**
 * Fetches the cart for the basket page or the checkout. If the cart with the stored id no longer exists, fetches the
 * new cart that a signed-in shopper may have. Before a change, call `fetchCartByStoredId` instead, because the change
 * must only affect the cart that the shopper has seen.
 */
export function* fetchCurrentCart(): SagaGenerator<CartResponse> {
  const cart = yield* fetchCartByStoredId();
  if (cart.code) return cart;
  const { user } = yield* getCurrentShopper();
  if (user === 'anonymous') return cart;
  yield* updateStoredCartId({ isStoredCartGone: true });
  return yield* fetchCartByStoredId();
}

/** Stores the cart for all pages. If `keepsMessages` is true, the basket also shows why the shopper can't check out. */
export function* updateCartState(
  response: CartResponse,
  { keepsMessages = false } = {},
): SagaGenerator<void> {
  yield* put(updateHeaderCart(response));
  yield* put(replaceCart(toFormattedCart(response, { keepsMessages })));
}

/** Loads the cart again. Does nothing if the phone has no cart id. */
export function* refreshCart(): SagaGenerator<void> {
  const cartId = yield* call(readStoredValue, CART_ID_KEY);
  if (cartId) yield* updateCartState(yield* fetchCurrentCart());
}

/**
 * Limits the wait for the delivery details. The basket doesn't need them, because the cart contains the charges too.
 */
const DELIVERY_TIMEOUT_MS = 10000;

/**
 * Adds the request's name to the errors of a step, because the name decides which message the shopper sees. Network
 * errors have no name otherwise.
 */
export const withApiName = (apiName: string, step: CartStep): CartStep =>
  function* stepWithApiName() {
    try {
      yield* step();
    } catch (error) {
      throw new ApiError({ ...toApiFailure(error), apiName });
    }
  };

/**
 * Stores the pincode in the backend's cart, because the delivery charges depend on it. Only the request for the
 * delivery details does that. Its response isn't needed.
 */
function* sendPincodeToBackendCart(): SagaGenerator<void> {
  try {
    yield* race([fetchDeliveryDetails(), delayWhileAwake(DELIVERY_TIMEOUT_MS)]);
  } catch (error) {
    // If the shop doesn't deliver to the pincode, the change was successful anyway. The items in the basket show this.
    if (!isPincodeNotServed(error)) throw error;
  }
}

/** Last steps of every change. The cart comes last, because the request for the delivery details may change it. */
export const REFRESH_STEPS: readonly CartStep[] = [
  withApiName(PINCODE_DETAILS_API_METHOD_NAME, sendPincodeToBackendCart),
  withApiName(GET_CART_DETAILS_API_METHOD_NAME, refreshCart),
];
