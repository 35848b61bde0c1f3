import { GIFT_CARD_RECEIVER_DETAILS_MODAL } from '@/config/actionTypes';
import {
  allFavRequestFailure,
  allFavRequestSuccess,
  getUserFavResponse,
} from '@/features/catalogue/state/favouriteCodes';
import { toApiFailure } from '@/services/http';
import { stateAfter, type Transition } from '../../../../jest/state';
import { resetRemoveFavouriteItem, setRemoveFavouriteItem, setUserFavouriteItems } from './favouritesPage';
import { getMyAccountMenuData, myAccountMenuFailure, myAccountMenuInit, myAccountMenuSuccess } from './menu';
import { hideResendSuccess, showResendSuccess } from './orders';
import {
  addOfflineToOnlineSelectedOrder,
  getOfflineToOnlineOrderDataFailure,
  getOfflineToOnlineOrderDataSuccess,
} from './storeOrders';
import { getCreditBalanceValue, getMyCreditWalletBalanceSuccess } from './wallet';

const noConnection = toApiFailure(new Error());
const favourites = allFavRequestSuccess({ productCode: ['7', '8', '7'] });
const page = {
  apiStatus: 'SUCCESS',
  pagination: {},
  wishListEntries: [{ productData: { code: '7' } }],
} as const;
const nodes = [{ nodeId: 'orders' }];
const order = { id: 1 };

test.each<Transition>([
  ['a product is a favourite once', [favourites], getUserFavResponse, { 7: true, 8: true }],
  [
    'hearts stay filled where the favourites could not be fetched again',
    [favourites, allFavRequestFailure(noConnection)],
    getUserFavResponse,
    { 7: true, 8: true },
  ],
  [
    'a removal is forgotten without the page it was made on',
    [
      setUserFavouriteItems({ ...page, wishListEntries: [...page.wishListEntries] }),
      setRemoveFavouriteItem({ apiStatus: 'ERROR', itemCode: '7' }),
      resetRemoveFavouriteItem(),
    ],
    (state) => state.userFavourites,
    { ...stateAfter().userFavourites, favourites: page },
  ],
  [
    'the menu keeps its links when they cannot be fetched again',
    [myAccountMenuSuccess({ navNodes: nodes }), myAccountMenuInit(), myAccountMenuFailure(noConnection)],
    getMyAccountMenuData,
    nodes,
  ],
  [
    'services that answer with nothing leave an empty menu',
    [myAccountMenuSuccess(JSON.parse('null'))],
    getMyAccountMenuData,
    [],
  ],
  [
    'the balance is one entry among others',
    [
      getMyCreditWalletBalanceSuccess({
        walletBalance: [
          { key: 'pending', value: 5 },
          { key: 'balance', value: 250 },
        ],
      }),
    ],
    getCreditBalanceValue,
    250,
  ],
  [
    'nobody knows the credit before an answer names it',
    [getMyCreditWalletBalanceSuccess({})],
    getCreditBalanceValue,
    undefined,
  ],
  [
    "the gift card's form moves the message of its resending too",
    [{ type: GIFT_CARD_RECEIVER_DETAILS_MODAL.SHOW }],
    (state) => state.gcResendSuccessReducer,
    { show: true, data: {} },
  ],
  [
    'that message keeps its data when it goes',
    [showResendSuccess({ card: 1 }), hideResendSuccess()],
    (state) => state.gcResendSuccessReducer,
    { show: false, data: { card: 1 } },
  ],
  [
    'a failed look-up of store orders leaves the chosen one',
    [
      getOfflineToOnlineOrderDataSuccess({ entries: [order] }),
      addOfflineToOnlineSelectedOrder(order),
      getOfflineToOnlineOrderDataFailure(noConnection),
    ],
    (state) => state.offlineToOnline,
    {
      offlineToOnlineOrderData: { error: noConnection, data: {} },
      offlineToOnlineUserSelectedOrder: { data: order },
      processing: false,
    },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
