import { watchBankOfferTnCOffer, watchFetchBinBasedOffersListRequest } from './effects/bankOffers';
import { watchCreateOrderRequestSaga } from './effects/payNow';

export const watchers = [
  watchFetchBinBasedOffersListRequest,
  watchBankOfferTnCOffer,
  watchCreateOrderRequestSaga,
];
