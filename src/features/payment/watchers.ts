import { watchFetchBankOffers, watchFetchBankOfferTerms } from './effects/bankOffers';
import { watchCardOffers } from './effects/cardOffers';
import { watchSelectPaymentMethod } from './effects/changePaymentMethod';
import {
  watchApplyGiftCard,
  watchApplyRewardPoints,
  watchChangeCreditUse,
  watchRemoveGiftCard,
} from './effects/deductions';
import {
  watchOrderPlaced,
  watchSessionExpiryAfterOrder,
  watchThankYouPage,
} from './effects/orderConfirmation';
import { watchCreateOrder } from './effects/payNow';
import { watchCreatePendingOrder, watchPlaceOrder, watchWaitForQrPayment } from './effects/pendingPayment';
import { watchFetchUpiIntentAppsRequest, watchValidateVpaRequest } from './effects/upi';

export const watchers = [
  watchFetchBankOffers,
  watchFetchBankOfferTerms,
  watchCardOffers,
  watchSelectPaymentMethod,
  watchCreateOrder,
  watchChangeCreditUse,
  watchApplyRewardPoints,
  watchApplyGiftCard,
  watchRemoveGiftCard,
  watchThankYouPage,
  watchOrderPlaced,
  watchSessionExpiryAfterOrder,
  watchValidateVpaRequest,
  watchFetchUpiIntentAppsRequest,
  watchPlaceOrder,
  watchCreatePendingOrder,
  watchWaitForQrPayment,
];
