/** The credit that the shopper holds with the shop. */

import { GET_MY_CREDIT_WALLET_BALANCE_REQUEST } from '@/config/actionTypes';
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
} = requestActions<void, Wallet>(GET_MY_CREDIT_WALLET_BALANCE_REQUEST);

export const walletReducer = requestSlice<Wallet>(GET_MY_CREDIT_WALLET_BALANCE_REQUEST);

/** In rupees. */
export const getCreditBalanceValue = (state: RootState) =>
  state.getMyCreditWalletBalalnceReducer.data.walletBalance?.find(({ key }) => key === 'balance')?.value ?? 0;
