/** Requests for the offers that banks make for their cards. They are public, so these requests need no token. */
import { getApiBaseUrl } from '@/config/apiConfig';
import { FETCH_BANK_OFFER_TNC_METHOD_NAME, FETCH_BANK_OFFERS_API_METHOD_NAME } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { buildUrl, type Query, request } from '@/services/http';
import { stringifyCookie } from '@/services/session/cookies';
import type { BankOfferRecord, BankOfferTerms } from '../state/bankOffers';

const getOffersUrl = (resource: string, query?: Query) =>
  buildUrl(getApiBaseUrl(BUILD_CONCEPT), ['payments', 'offers', resource], query);

export const fetchBinBasedOfferApi = () =>
  request<BankOfferRecord[]>(getOffersUrl('bank'), { apiName: FETCH_BANK_OFFERS_API_METHOD_NAME });

export const bankOfferTnCApi = ({ offerKey, cookies }: BankOfferTerms) =>
  request<object>(getOffersUrl('getOffers', { offerId: offerKey }), {
    apiName: FETCH_BANK_OFFER_TNC_METHOD_NAME,
    headers: { cookie: stringifyCookie(cookies) },
  });
