import { watchBankOfferTnCOffer, watchFetchBinBasedOffersListRequest } from './effects/bankOffers';

export const watchers = [watchFetchBinBasedOffersListRequest, watchBankOfferTnCOffer];
