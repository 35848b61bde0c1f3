import { getApiBaseUrl } from '@/config/apiConfig';
import { FETCH_BANK_OFFERS_API_METHOD_NAME } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { addressOf, request } from '@/services/http';
import type { BankOfferRecord } from '../state/bankOffers';

/** The same for everybody, so it needs no token. */
export const fetchBinBasedOfferApi = () =>
  request<BankOfferRecord[]>(addressOf(getApiBaseUrl(BUILD_CONCEPT), ['payments', 'offers', 'bank']), {
    apiName: FETCH_BANK_OFFERS_API_METHOD_NAME,
  });
