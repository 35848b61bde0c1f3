/** State of the request that adds a product to the basket. All "Add to basket" buttons in the app share this state. */
import { ADD_BASKET, ADD_MEMBERSHIP } from '@/config/actionTypes';
import type { ApiFailure } from '@/services/http';
import { createSlice } from '@/services/slices/plainSlice';
import {
  createRequestActions,
  createRequestSlice,
  getStopLoadingActionType,
} from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

/**
 * The page or button where the shopper tapped. It decides what happens after the product is added. "pdp" stands for the
 * product page, "plp" for a list of products, and "stl" for the section "Shop the look".
 */
export type AddToBasketSource =
  'pdp-main' | 'plp' | 'from-stl' | 'pdpmembership' | 'membership' | 'favouritesPage' | 'cartPage';

export interface AddToBasketPayload {
  country: string;
  lang: string;
  concept: string;
  /** Id of the signed-in shopper, or "anonymous". */
  user: string;
  name: string;
  /**
   * Usually the same as `code`. In requests from a product tile, `id` is the code of the colour, and `code` is the code
   * of the size.
   */
  id: string;
  code: string;
  qty: number;
  from: AddToBasketSource;
  /** Identifies the tapped product in its list or section. */
  objectID?: string;
  /** If true, the tapped button turns into "GO TO BASKET" after the add. Otherwise the basket page opens. */
  enableGoToBasket?: boolean;
  /**
   * Key of the page where the shopper tapped. Only needed if the request isn't sent right after the tap, because the
   * shopper may have left that page by then.
   */
  sourcePage?: string;
  isGiftCard?: boolean;
  receiverName?: string;
  receiverEmail?: string;
  /** Number with the country code "+91". */
  receiverMobileNo?: string;
  receiverMessage?: string;
  // The following fields are only reported to analytics. The favourites page doesn't send them.
  colorVariantCode?: string;
  currentPrice?: number;
  productCode?: string;
  imageUrl?: string;
}

/** Identifies the button that the shopper tapped, so that only this button reacts to the response. */
export interface TappedAddButton {
  objectID?: string;
  from?: AddToBasketSource | 'product-form';
}

/** Products in the cart after the add, with their quantities. */
export interface ProductQuantities {
  entries?: { productCode?: string; quantity?: number }[];
}

export interface AddToBasketResponse
  extends Partial<Pick<AddToBasketPayload, 'code' | 'name' | 'productCode' | 'from'>> {
  /** "success" if the product was added. */
  statusCode?: string;
  /** Whether a toast has already shown that the product wasn't added. */
  isErrorShown?: boolean;
  membershipBenefit?: unknown;
  productsQuantity?: ProductQuantities;
}

/** Error of the request, with the product that couldn't be added. */
export type AddToBasketFailure = ApiFailure &
  Partial<Pick<AddToBasketPayload, 'objectID' | 'code' | 'name' | 'productCode' | 'from'>> &
  Pick<AddToBasketResponse, 'isErrorShown'>;

export const {
  start: addToBasket,
  success: addToBasketSuccess,
  failure: addToBasketFailure,
} = createRequestActions<AddToBasketPayload, AddToBasketResponse, AddToBasketFailure>(ADD_BASKET);
export const setTappedAddButton = (payload: TappedAddButton) => ({ type: ADD_BASKET.INIT, payload });
export const resetAddToBasketState = () => ({ type: ADD_BASKET.INITSTATE });

export const addBasketReducer = createRequestSlice<
  AddToBasketResponse,
  { init: TappedAddButton },
  AddToBasketFailure
>(ADD_BASKET, {
  extraFields: { init: {} },
  stateReducers: {
    [ADD_BASKET.INIT]: (state, init: TappedAddButton) => ({ ...state, init }),
    [ADD_BASKET.INITSTATE]: (_state, _payload, initial) => initial,
    // If adding a membership is cancelled, for example by a sign-in, reset this state here. If the request hasn't been
    // sent yet, no other action does so.
    [getStopLoadingActionType(ADD_MEMBERSHIP)]: (_state, _payload, initial) => initial,
  },
});

export const getAddToBasketState = (state: RootState) => state.addBasketReducer;

/** Removes only one occurrence, because the same product may be added twice at the same time. */
const removeOneCode = (codes: readonly string[], { code = '' }: { code?: string }) => {
  const indexToRemove = codes.indexOf(code);
  return codes.filter((_, index) => index !== indexToRemove);
};
/** Codes of the products that are being added at the moment. `addBasketReducer` only contains the latest request. */
export const pendingProductCodesReducer = createSlice<readonly string[]>([], {
  // Ignore products that are added from the basket page. No action says when they were added, so their codes would
  // never be removed.
  [ADD_BASKET.START]: (codes, { code, from }: AddToBasketPayload) =>
    from === 'cartPage' ? codes : [...codes, code],
  [ADD_BASKET.FULFILLED]: removeOneCode,
  [ADD_BASKET.REJECTED]: removeOneCode,
  [getStopLoadingActionType(ADD_BASKET.START)]: () => [],
});
export const getCodesOfProductsBeingAdded = (state: RootState) => state.basket.pendingProductCodes;

/** Names under which the web shop uses this code. */
export {
  getAddToBasketState as addbasketResponse,
  resetAddToBasketState as addToBasketInitState,
  setTappedAddButton as addToBasketInit,
};
