/** Adding one product, from any button in the app. */

import { ADD_BASKET, ADD_MEMBERSHIP } from '@/config/actionTypes';
import type { ApiFailure } from '@/services/http';
import { plainSlice } from '@/services/slices/plainSlice';
import { requestActions, requestSlice, toDroppedType } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

/** Where the button stands. It decides what follows the add. */
export type AddToBasketSource =
  'pdp-main' | 'plp' | 'from-stl' | 'pdpmembership' | 'membership' | 'favouritesPage' | 'cartPage';

export interface AddToBasketPayload {
  country: string;
  lang: string;
  concept: string;
  /** The signed-in shopper's uid, or "anonymous". */
  user: string;
  name: string;
  /** A tile sends the chosen colour as `id` and the size as `code`; elsewhere both are the same. */
  id: string;
  code: string;
  qty: number;
  from: AddToBasketSource;
  objectID?: string;
  /** Turn the button into "GO TO BASKET" instead of opening the basket. */
  enableGoToBasket?: boolean;
  /** The key of the page that was tapped on, where what to add had to be found out first. */
  askedFrom?: string;
  isGiftCard?: boolean;
  receiverName?: string;
  receiverEmail?: string;
  /** With "+91". */
  receiverMobileNo?: string;
  receiverMessage?: string;
  // What the reports of it say; the favourites leave them out.
  colorVariantCode?: string;
  currentPrice?: number;
  productCode?: string;
  imageUrl?: string;
}

/** By this the sender recognises the answer as its own. */
export interface AddToBasketStart {
  objectID?: string;
  from?: AddToBasketSource | 'product-form';
}

/** What the basket holds after an add. */
export interface ProductsQuantity {
  entries?: { productCode?: string; quantity?: number }[];
}

export interface AddToBasketAnswer
  extends Partial<Pick<AddToBasketPayload, 'code' | 'name' | 'productCode' | 'from'>> {
  /** "success" for a completed add. */
  statusCode?: string;
  /** A toast has said already that the product is not in. */
  isTold?: boolean;
  membershipBenefit?: unknown;
  productsQuantity?: ProductsQuantity;
}

/** Says which add has failed. */
export type AddToBasketFailure = ApiFailure &
  Partial<Pick<AddToBasketPayload, 'objectID' | 'code' | 'name' | 'productCode' | 'from'>> &
  Pick<AddToBasketAnswer, 'isTold'>;

export const {
  start: addToBasket,
  success: addToBasketSuccess,
  failure: addToBasketFailure,
} = requestActions<AddToBasketPayload, AddToBasketAnswer, AddToBasketFailure>(ADD_BASKET);
export const addToBasketInit = (payload: AddToBasketStart) => ({ type: ADD_BASKET.INIT, payload });
export const addToBasketInitState = () => ({ type: ADD_BASKET.INITSTATE });

export const addBasketReducer = requestSlice<
  AddToBasketAnswer,
  { init: AddToBasketStart },
  AddToBasketFailure
>(ADD_BASKET, {
  extra: { init: {} },
  cases: {
    [ADD_BASKET.INIT]: (state, init: AddToBasketStart) => ({ ...state, init }),
    [ADD_BASKET.INITSTATE]: (_state, _payload, initial) => initial,
    // What it costs is asked for first: until then no add is under way that could end.
    [toDroppedType(ADD_MEMBERSHIP)]: (_state, _payload, initial) => initial,
  },
});

export const addbasketResponse = (state: RootState) => state.addBasketReducer;

const removeOneCode = (codes: readonly string[], { code = '' }: { code?: string }) => {
  const at = codes.indexOf(code);
  return codes.filter((_, index) => index !== at);
};
/** The codes of all that is on its way into the basket; the request above is only the last that was made. */
export const pendingCodesReducer = plainSlice<readonly string[]>([], {
  // One from the basket's own page doesn't say here when it has worked.
  [ADD_BASKET.START]: (codes, { code, from }: AddToBasketPayload) =>
    from === 'cartPage' ? codes : [...codes, code],
  [ADD_BASKET.FULFILLED]: removeOneCode,
  [ADD_BASKET.REJECTED]: removeOneCode,
  [toDroppedType(ADD_BASKET.START)]: () => [],
});
export const getCodesUnderWay = (state: RootState) => state.basket.codesUnderWay;
