import { GIFT_CARD_BALANCE_CHECK } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface GiftCardBalanceRequest {
  /** The 16 digits on the card. */
  cardNumber: string;
}

export interface GiftCardBalance {
  amount?: { formattedValue?: string };
  /** Set if there is no card with this number. */
  errorOccurred?: boolean;
}

interface GiftCardBalanceFailure {
  status: 'FAILED';
}

export const {
  init: giftCardBalanceCheckInit,
  start: giftCardBalanceCheck,
  success: giftCardBalanceCheckSuccess,
  failure: giftCardBalanceCheckFailure,
} = createRequestActions<GiftCardBalanceRequest, GiftCardBalance, GiftCardBalanceFailure>(
  GIFT_CARD_BALANCE_CHECK,
);
export const resetGiftCardBalanceCheckData = () => ({ type: GIFT_CARD_BALANCE_CHECK.RESET });

export const giftCardBalanceCheckReducer = createRequestSlice<
  GiftCardBalance,
  object,
  GiftCardBalanceFailure
>(GIFT_CARD_BALANCE_CHECK);

export const giftCardBalance = {
  init: giftCardBalanceCheckInit,
  start: giftCardBalanceCheck,
  read: (state: RootState) => state.giftCardBalanceCheckReducer,
};
export const getGiftCardBalanceCheckData = (state: RootState) => state.giftCardBalanceCheckReducer.data;
export const getGiftCardBalanceCheckFetched = (state: RootState) => state.giftCardBalanceCheckReducer.fetched;
export const getGiftCardBalanceCheckFetching = (state: RootState) =>
  state.giftCardBalanceCheckReducer.fetching;
