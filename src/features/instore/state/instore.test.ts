import { getStateAfter, type Transition } from '../../../../jest/state';
import {
  FETCH_STORE_DETAILS,
  FETCH_STORE_DETAILS_BY_ID,
  INSTORE_GET_CART,
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE,
} from './actionTypes';
import { setBasketNotification, setCheckoutRestrictions } from './basket';
import { saveInstoreCartFromBillingDetailsResponse } from './payment';

const store = (storeCode: string) => ({ storeList: [{ storeCode }] });
const soldOut = [{ id: 'crm_1', show: true, message: 'Sold out' }];

test.each<Transition>([
  [
    'a store that was found by its ID replaces the store that was found by position',
    [
      { type: FETCH_STORE_DETAILS.FULFILLED, payload: store('1') },
      { type: FETCH_STORE_DETAILS_BY_ID.FULFILLED, payload: store('2') },
    ],
    (state) => state.selfCheckoutReducer.storeDetails.data,
    store('2'),
  ],
  [
    'the previous store is removed while the app looks for a store',
    [{ type: FETCH_STORE_DETAILS.FULFILLED, payload: store('1') }, { type: FETCH_STORE_DETAILS_BY_ID.INIT }],
    (state) => state.selfCheckoutReducer.storeDetails.data,
    {},
  ],
  [
    'the basket and its restriction messages stay on the page during a refresh',
    [
      { type: INSTORE_GET_CART.FULFILLED, payload: { code: '7' } },
      setCheckoutRestrictions(soldOut),
      { type: INSTORE_GET_CART.INIT },
    ],
    (state) => state.selfCheckoutReducer.instoreCartDetails.data,
    { code: '7', checkoutRestrictionsMessages: soldOut },
  ],
  [
    'a notification without a type keeps the type of the previous one',
    [
      setBasketNotification({ notifyType: 'error', notifyMessage: 'a' }),
      setBasketNotification({ notifyMessage: 'b' }),
    ],
    (state) => state.selfCheckoutReducer.instoreBasketNotification,
    { show: true, notifyType: 'error', notifyMessage: 'b' },
  ],
  [
    'the cart from the billing details is stored unchanged',
    [saveInstoreCartFromBillingDetailsResponse({ code: '7' })],
    (state) => state.selfCheckoutReducer.instoreCartDataFromBillingDetails,
    { code: '7' },
  ],
  [
    'the next request for the detagging status clears the error of the previous one',
    [
      { type: VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE },
      { type: POLL_VERIFY_DETAGGING_APPROVAL_STATUS, payload: { retries: 1 } },
    ],
    (state) => state.verifyDetaggingApprovalStatusReducer,
    { error: false, data: { retries: 1 } },
  ],
])('%s', (_, actions, select, expected) => {
  expect(select(getStateAfter(...actions))).toEqual(expected);
});
