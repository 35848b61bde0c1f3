/** The credit that the shopper holds with the shop. */

import { GET_MY_CREDIT_WALLET_BALANCE_REQUEST } from '@/config/actionTypes';
import { toList } from '@/services/records';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface Wallet {
  walletBalance?: { key?: string; value?: number | string }[];
}

export const {
  init: getMyCreditWalletBalanceInit,
  start: getMyCreditWalletBalanceRequest,
  success: getMyCreditWalletBalanceSuccess,
  failure: getMyCreditWalletBalanceFailure,
} = requestActions<object, Wallet>(GET_MY_CREDIT_WALLET_BALANCE_REQUEST);

/** The last known credit stands while it is asked for again. */
export const walletReducer = requestSlice<Wallet>(GET_MY_CREDIT_WALLET_BALANCE_REQUEST, {
  keepDataOn: ['INIT'],
});

export const wallet = {
  init: getMyCreditWalletBalanceInit,
  start: getMyCreditWalletBalanceRequest,
  read: (state: RootState) => state.getMyCreditWalletBalalnceReducer,
};
/** In rupees; undefined until an answer names it. */
export const getCreditBalanceValue = (state: RootState) =>
  toList(state.getMyCreditWalletBalalnceReducer.data.walletBalance).find(({ key }) => key === 'balance')
    ?.value;
