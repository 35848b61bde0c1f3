/** Requests for the offers that banks make for their cards. They are public, so these requests need no token. */
import { getApiBaseUrl } from '@/config/apiConfig';
import { FETCH_BANK_OFFER_TNC_METHOD_NAME, FETCH_BANK_OFFERS_API_METHOD_NAME } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { buildUrl, type QueryParameters, request } from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type { BankOfferRecord, BankOfferTermsQuery } from '../state/bankOffers';

const getOffersUrl = (resource: string, query?: QueryParameters) =>
  buildUrl(getApiBaseUrl(BUILD_CONCEPT), ['payments', 'offers', resource], query);

export const bankOffersApi = () =>
  request<BankOfferRecord[]>(getOffersUrl('bank'), { apiName: FETCH_BANK_OFFERS_API_METHOD_NAME });

export const fetchBankOfferTerms = ({ offerKey, cookies }: BankOfferTermsQuery) =>
  request<object>(getOffersUrl('getOffers', { offerId: offerKey }), {
    apiName: FETCH_BANK_OFFER_TNC_METHOD_NAME,
    headers: { cookie: stringifyCookie(cookies) },
  });

/** Names under which the web shop uses this code. */
export { bankOffersApi as fetchBinBasedOfferApi, fetchBankOfferTerms as bankOfferTnCApi };
