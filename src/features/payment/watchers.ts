import { watchBankOfferTnCOffer, watchFetchBinBasedOffersListRequest } from './effects/bankOffers';
import { watchCardOffers } from './effects/cardOffers';
import { watchChangePaymentModeRequest } from './effects/changePaymentMode';
import {
  watchApplyGiftCard,
  watchRemoveGiftCardRequestSaga,
  watchUpdateKVZPointsRequestSaga,
  watchUpdateMyCreditsRequestSaga,
} from './effects/deductions';
import {
  watchOrderPlaced,
  watchSessionExpiryAfterOrder,
  watchThankYouPage,
} from './effects/orderConfirmation';
import { watchCreateOrderRequestSaga } from './effects/payNow';
import {
  watchCreatePendingPaymentTransactionRequestSaga,
  watchPlaceOrderRequestSaga,
  watchQRPaymentStatusSaga,
} from './effects/pendingPayment';
import { watchFetchUpiIntentAppsRequest, watchValidateVpaRequest } from './effects/upi';

export const watchers = [
  watchFetchBinBasedOffersListRequest,
  watchBankOfferTnCOffer,
  watchCardOffers,
  watchChangePaymentModeRequest,
  watchCreateOrderRequestSaga,
  watchUpdateMyCreditsRequestSaga,
  watchUpdateKVZPointsRequestSaga,
  watchApplyGiftCard,
  watchRemoveGiftCardRequestSaga,
  watchThankYouPage,
  watchOrderPlaced,
  watchSessionExpiryAfterOrder,
  watchValidateVpaRequest,
  watchFetchUpiIntentAppsRequest,
  watchPlaceOrderRequestSaga,
  watchCreatePendingPaymentTransactionRequestSaga,
  watchQRPaymentStatusSaga,
];
