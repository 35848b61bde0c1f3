import { stateAfter, type Transition } from '../../../../jest/state';
import {
  FETCH_STORE_DETAILS,
  FETCH_STORE_DETAILS_BY_ID,
  INSTORE_GET_CART,
  POLL_VERIFY_DETAGGING_APPROVAL_STATUS,
  VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE,
} from './actionTypes';
import {
  instoreBasketAppendNotificationMessage,
  updateSelfCheckoutRestrictionsMessagesStatus,
} from './basket';
import { saveInstoreCartFromBillingDetailsResponse } from './payment';

const store = (storeCode: string) => ({ storeList: [{ storeCode }] });
const soldOut = [{ id: 'crm_1', show: true, message: 'Sold out' }];

test.each<Transition>([
  [
    'a store is the same however it was found',
    [
      { type: FETCH_STORE_DETAILS.FULFILLED, payload: store('1') },
      { type: FETCH_STORE_DETAILS_BY_ID.FULFILLED, payload: store('2') },
    ],
    (state) => state.selfCheckoutReducer.storeDetails.data,
    store('2'),
  ],
  [
    'while a store is looked for, the shopper is in none',
    [{ type: FETCH_STORE_DETAILS.FULFILLED, payload: store('1') }, { type: FETCH_STORE_DETAILS_BY_ID.INIT }],
    (state) => state.selfCheckoutReducer.storeDetails.data,
    {},
  ],
  [
    'the basket stays on the page while it is fetched again, with what keeps it from being paid',
    [
      { type: INSTORE_GET_CART.FULFILLED, payload: { code: '7' } },
      updateSelfCheckoutRestrictionsMessagesStatus(soldOut),
      { type: INSTORE_GET_CART.INIT },
    ],
    (state) => state.selfCheckoutReducer.instoreCartDetails.data,
    { code: '7', checkoutRestrictionsMessages: soldOut },
  ],
  [
    'a notification keeps the kind of the last unless it says otherwise',
    [
      instoreBasketAppendNotificationMessage({ notifyType: 'error', notifyMessage: 'a' }),
      instoreBasketAppendNotificationMessage({ notifyMessage: 'b' }),
    ],
    (state) => state.selfCheckoutReducer.instoreBasketNotification,
    { show: true, notifyType: 'error', notifyMessage: 'b' },
  ],
  [
    'the cart of the bill stands there as it came',
    [saveInstoreCartFromBillingDetailsResponse({ code: '7' })],
    (state) => state.selfCheckoutReducer.instoreCartDataFromBillingDetails,
    { code: '7' },
  ],
  [
    'a poll clears the failure of the last',
    [
      { type: VERIFY_DETAGGING_APPROVAL_STATUS_FAILURE },
      { type: POLL_VERIFY_DETAGGING_APPROVAL_STATUS, payload: { retries: 1 } },
    ],
    (state) => state.verifyDetaggingApprovalStatusReducer,
    { error: false, data: { retries: 1 } },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
