import { put, select } from 'typed-redux-saga';
import {
  GET_MY_CREDIT_WALLET_BALANCE_REQUEST,
  GIFT_CARD_BALANCE_CHECK,
  MY_ACCOUNT_MENU_REQUEST,
} from '@/config/actionTypes';
import { logForDeveloper } from '@/platform/log';
import { requestAsShopper } from '@/services/session/shopper';
import { getUserInfo } from '@/services/session/user';
import { createRequestWorker, type StartAction, watch } from '@/services/workers';
import { fetchCreditBalance, giftCardBalanceCheckApi, myAccountMenuApi } from '../api/menu';
import {
  type GiftCardBalanceRequest,
  giftCardBalanceCheckFailure,
  giftCardBalanceCheckSuccess,
} from '../state/giftCardBalance';

export const watchMyAccountMenu = watch(
  MY_ACCOUNT_MENU_REQUEST.START,
  'every',
  createRequestWorker(MY_ACCOUNT_MENU_REQUEST, myAccountMenuApi),
);

export const watchGetMyCreditWalletBalancePage = watch(
  GET_MY_CREDIT_WALLET_BALANCE_REQUEST.START,
  'every',
  createRequestWorker(GET_MY_CREDIT_WALLET_BALANCE_REQUEST, fetchCreditBalance),
);

/**
 * If the shopper checks another card, the older request is cancelled, because its response would show a wrong balance.
 */
export const watchGiftCardBalanceCheck = watch(
  GIFT_CARD_BALANCE_CHECK.START,
  'latest',
  function* getGiftCardBalanceCheckDetails({ payload }: StartAction<GiftCardBalanceRequest>) {
    try {
      const { uid: user = 'anonymous' } = yield* select(getUserInfo);
      const response = yield* requestAsShopper(giftCardBalanceCheckApi, { ...payload, user });
      yield* put(giftCardBalanceCheckSuccess(response));
    } catch (error) {
      logForDeveloper(error);
      yield* put(giftCardBalanceCheckFailure({ status: 'FAILED' }));
    }
  },
);
