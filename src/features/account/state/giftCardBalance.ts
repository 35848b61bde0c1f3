import { GIFT_CARD_BALANCE_CHECK } from '@/config/actionTypes';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface GiftCardBalance {
  amount?: { formattedValue?: string };
  /** The services know no such card. */
  errorOccurred?: boolean;
}

export const {
  init: giftCardBalanceCheckInit,
  start: giftCardBalanceCheck,
  success: giftCardBalanceCheckSuccess,
  failure: giftCardBalanceCheckFailure,
} = requestActions<{ cardNumber: string }, GiftCardBalance>(GIFT_CARD_BALANCE_CHECK);
export const resetGiftCardBalanceCheckData = () => ({ type: GIFT_CARD_BALANCE_CHECK.RESET });

export const giftCardBalanceCheckReducer = requestSlice<GiftCardBalance>(GIFT_CARD_BALANCE_CHECK);

export const getGiftCardBalanceCheckData = (state: RootState) => state.giftCardBalanceCheckReducer.data;
export const getGiftCardBalanceCheckFetched = (state: RootState) => state.giftCardBalanceCheckReducer.fetched;
export const getGiftCardBalanceCheckFetching = (state: RootState) =>
  state.giftCardBalanceCheckReducer.fetching;
