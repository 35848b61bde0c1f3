import { watchBankOfferTnCOffer, watchFetchBinBasedOffersListRequest } from './effects/bankOffers';
import { watchChangePaymentModeRequest } from './effects/changePaymentMode';
import {
  watchCreatePendingPaymentTransactionRequestSaga,
  watchPlaceOrderRequestSaga,
  watchQRPaymentStatusSaga,
} from './effects/laterPayment';
import { watchOrderPlaced, watchThankYouPage } from './effects/orderConfirmation';
import { watchCreateOrderRequestSaga } from './effects/payNow';
import {
  watchApplyGiftCard,
  watchRemoveGiftCardRequestSaga,
  watchUpdateKVZPointsRequestSaga,
  watchUpdateMyCreditsRequestSaga,
} from './effects/tenders';
import { watchFetchUpiIntentAppsRequest, watchValidateVpaRequest } from './effects/upi';

export const watchers = [
  watchFetchBinBasedOffersListRequest,
  watchBankOfferTnCOffer,
  watchChangePaymentModeRequest,
  watchCreateOrderRequestSaga,
  watchUpdateMyCreditsRequestSaga,
  watchUpdateKVZPointsRequestSaga,
  watchApplyGiftCard,
  watchRemoveGiftCardRequestSaga,
  watchThankYouPage,
  watchOrderPlaced,
  watchValidateVpaRequest,
  watchFetchUpiIntentAppsRequest,
  watchPlaceOrderRequestSaga,
  watchCreatePendingPaymentTransactionRequestSaga,
  watchQRPaymentStatusSaga,
];
