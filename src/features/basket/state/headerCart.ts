/** The cart as the services last answered it: the count on every basket icon, and the codes that it goes by. */

import { CART, CREATE_CART_REQUEST, HEADER_CART_REQUEST } from '@/config/actionTypes';
import { plainSlice } from '@/services/slices/plainSlice';
import { RESPONSE_RECEIVED, requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface CartInfo {
  /** What a signed-in shopper's cart goes by, and a guest's. */
  code?: string;
  guid?: string;
}

export interface CartSummary extends CartInfo {
  totalUnitCount?: number;
}

export interface HeaderCartRequest {
  country: string;
  lang: string;
  concept: string;
}

export const {
  init: headerCartInit,
  start: getHeaderCart,
  success: headerCartSuccess,
  failure: headerCartFailure,
} = requestActions<HeaderCartRequest, CartSummary>(HEADER_CART_REQUEST);
export const headerCartSuccessAfterCart = (payload: CartSummary) => ({
  type: HEADER_CART_REQUEST.FULFILLED_AFTER_CART,
  payload,
});

export const headerCartReducer = requestSlice<CartSummary, { fetchedAfterCart: boolean }>(
  HEADER_CART_REQUEST,
  {
    extra: { fetchedAfterCart: false },
    cases: {
      [HEADER_CART_REQUEST.INIT]: (state) => ({ ...state, fetchedAfterCart: false }),
      [HEADER_CART_REQUEST.FULFILLED_AFTER_CART]: (state, data: CartSummary) => ({
        ...state,
        ...RESPONSE_RECEIVED,
        data,
        fetchedAfterCart: true,
      }),
    },
  },
);

export const getHeaderCartResponse = (state: RootState) => state.headerCartReducer;
export const headerCart = { init: headerCartInit, start: getHeaderCart, read: getHeaderCartResponse };

const getUnitCountOf = (_: number | null, { totalUnitCount = null }: { totalUnitCount?: number | null }) =>
  totalUnitCount;
/** How many pieces the cart held when that was last heard of. A new count leaves it until it is answered. */
export const lastUnitCountReducer = plainSlice<number | null>(null, {
  [HEADER_CART_REQUEST.FULFILLED]: getUnitCountOf,
  [HEADER_CART_REQUEST.FULFILLED_AFTER_CART]: getUnitCountOf,
  [HEADER_CART_REQUEST.RESET]: () => null,
});
export const getLastUnitCount = (state: RootState) => state.basket.knownUnits;

/** Filled when a cart is created or a guest's is merged into the shopper's. */
export const cartReducer = requestSlice<CartInfo>(CART);
export const { success: cartRequestSuccess } = requestActions<never, CartInfo>(CART);
export const getCartInfoData = (state: RootState) => state.cartReducer.data;
/** Empties the header's cart too. */
export const resetCartInfoState = () => ({ type: CART.RESET });
export const resetCartDetailsState = () => ({ type: HEADER_CART_REQUEST.RESET });

export const createCartReducer = requestSlice<CartInfo>(CREATE_CART_REQUEST, {
  keepDataOn: ['INIT', 'REJECTED'],
});
export interface CreateCartRequest {
  /** "anonymous", or the signed-in shopper's id. */
  user: string;
}
export const {
  init: createCartInit,
  start: createCart,
  success: createCartSuccess,
  failure: createCartFailure,
} = requestActions<CreateCartRequest, CartInfo>(CREATE_CART_REQUEST);
