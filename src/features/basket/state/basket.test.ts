import { getStateAfter, type Transition } from '../../../../jest/state';
import { addToBasketSuccess, resetAddToBasketState, setTappedAddButton } from './addToBasket';
import { updateCartDetailsPostMergeCart, updateCartSummary } from './cart';
import { loadBasketFavouritesFailure, loadBasketFavouritesSuccess } from './favourites';
import { CART_INITIAL_STATE } from './formattedCart';
import {
  applyPromoVoucherAPIError,
  basketUpdateUserPinCodeFormState,
  fetchPinCodeServiceabilitySuccess,
  updateUserSelectedPromoVoucher,
} from './forms';
import {
  createCartSuccess,
  headerCartInit,
  headerCartSuccess,
  resetHeaderCart,
  storeCartIds,
  updateHeaderCart,
} from './headerCart';
import {
  basketAddItemToUndoState,
  hideCartDrawer,
  setBasketReminderShown,
  showCartDrawer,
  type UndoItem,
} from './page';

const removed = (code: string): UndoItem => ({
  requestType: 'UNDO_REMOVED_ITEM',
  code,
  colorVariantCode: '',
  name: '',
  image: '',
  quantity: 1,
  isGiftCard: false,
});

test.each<Transition>([
  [
    'the basket icon remembers that the cart has changed since the last request',
    [updateHeaderCart({ totalUnitCount: 2 }), headerCartSuccess({ totalUnitCount: 3 })],
    (state) => state.headerCartReducer,
    { data: { totalUnitCount: 3 }, fetching: false, fetched: true, fetchedAfterCart: true, error: false },
  ],
  [
    'a new request resets the basket icon',
    [updateHeaderCart({ totalUnitCount: 2 }), headerCartInit()],
    (state) => state.headerCartReducer,
    { data: {}, fetching: true, fetched: false, fetchedAfterCart: false, error: false },
  ],
  [
    'the response to an add request is stored together with the tapped button',
    [setTappedAddButton({ from: 'plp', objectID: '7' }), addToBasketSuccess({ statusCode: 'success' })],
    (state) => state.addBasketReducer,
    {
      init: { from: 'plp', objectID: '7' },
      query: { from: 'plp', objectID: '7' },
      data: { statusCode: 'success' },
      fetching: false,
      fetched: true,
      error: false,
    },
  ],
  [
    'a reset removes the response to the last add request, and the tapped button',
    [setTappedAddButton({ from: 'plp' }), resetAddToBasketState()],
    (state) => state.addBasketReducer,
    getStateAfter().addBasketReducer,
  ],
  [
    'a new cart replaces all fields of the old one',
    [
      updateCartDetailsPostMergeCart({ ...CART_INITIAL_STATE, skipShipping: true }),
      updateCartDetailsPostMergeCart({ ...CART_INITIAL_STATE, code: '7' }),
    ],
    (state) => state.basket.cartData,
    { ...CART_INITIAL_STATE, code: '7' },
  ],
  [
    'a new number of products leaves the items and amounts unchanged',
    [
      updateCartDetailsPostMergeCart({
        ...CART_INITIAL_STATE,
        code: '7',
        totalPrice: 499,
        totalUnitCount: 1,
      }),
      updateCartSummary({ code: '7', guid: 'g', totalUnitCount: 2 }),
    ],
    (state) => state.basket.cartData,
    { ...CART_INITIAL_STATE, code: '7', guid: 'g', totalPrice: 499, totalUnitCount: 2 },
  ],
  [
    'only the latest removal can be undone',
    [basketAddItemToUndoState(removed('1')), basketAddItemToUndoState(removed('2'))],
    (state) => state.basket.removedItem,
    [removed('2')],
  ],
  [
    'closing a drawer removes its data',
    [showCartDrawer({ type: 'SHOW_PROMOCODE_DRAWER' }), hideCartDrawer()],
    (state) => state.basket.modal,
    { show: false, type: null, data: null },
  ],
  [
    'after an error, the number of favourites is kept, but not the favourites',
    [
      loadBasketFavouritesSuccess({ items: [{ type: 'allfavcard' }], totalResults: 11 }),
      loadBasketFavouritesFailure({}),
    ],
    (state) => state.basket.faviourates,
    { items: [], totalResults: 11, errorMessage: '' },
  ],
  [
    'selecting another promo code removes the error of the previous one',
    [
      applyPromoVoucherAPIError({ selectedCode: 'OLD', apiErrorMessage: 'expired' }),
      updateUserSelectedPromoVoucher({ selectedCode: 'NEW' }),
    ],
    (state) => state.basket.userPromoVoucherForm,
    { selectedCode: 'NEW', apiInvoked: false, apiErrorMessage: '' },
  ],
  [
    'a new pincode without a delivery estimate removes the estimate for the old pincode',
    [
      fetchPinCodeServiceabilitySuccess({ pinCode: '110001', deliveryEstimate: 3 }),
      fetchPinCodeServiceabilitySuccess({ pinCode: '560001' }),
    ],
    (state) => state.basket.pinCodeDetails,
    { pinCode: '560001', deliveryEstimate: '', locality: '', city: '' },
  ],
  [
    'a rejected pincode stays in its form',
    [
      basketUpdateUserPinCodeFormState({ userEnteredPinCode: '1', apiInvoked: true }),
      basketUpdateUserPinCodeFormState({ apiErrorMessage: 'unknown' }),
    ],
    (state) => state.basket.userPinCodeForm,
    { userEnteredPinCode: '1', apiInvoked: true, apiErrorMessage: 'unknown' },
  ],
])('%s', (_, actions, getState, expected) => {
  expect(getState(getStateAfter(...actions))).toEqual(expected);
});

test("resetting the basket icon also removes the cart's ids, but nothing else", () => {
  const others = [createCartSuccess({ code: '7' }), setBasketReminderShown(true)];
  expect(
    getStateAfter(
      ...others,
      storeCartIds({ code: '7' }),
      updateHeaderCart({ totalUnitCount: 1 }),
      resetHeaderCart(),
    ),
  ).toEqual(getStateAfter(...others));
});
