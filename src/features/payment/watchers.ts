import { watchBankOfferTnCOffer, watchFetchBinBasedOffersListRequest } from './effects/bankOffers';
import { watchOrderPlaced, watchThankYouPage } from './effects/orderConfirmation';
import { watchCreateOrderRequestSaga } from './effects/payNow';

export const watchers = [
  watchFetchBinBasedOffersListRequest,
  watchBankOfferTnCOffer,
  watchCreateOrderRequestSaga,
  watchThankYouPage,
  watchOrderPlaced,
];
