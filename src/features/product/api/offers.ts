import { getApiBaseUrl } from '@/config/apiConfig';
import { COOKIE_NAME_FOR_GEOSEGMENT, GUEST_USER } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { buildUrl, request, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import { readStoredValue } from '@/services/storage';
import type { EmiPlanResponse } from '../state/offers';

const { country, lang } = runtimePageProps;

/** Fetches the banks' instalment plans. They are the same for all shoppers, so the request needs no token. */
export const fetchEmiPlans = () =>
  request<EmiPlanResponse>(buildUrl(getApiBaseUrl(BUILD_CONCEPT), [country, lang, 'emi', 'emiPartnerBanks']));

export async function fetchProductPromotions({ pid }: { pid: string }, { token, status }: Shopper) {
  const email = status.userType === GUEST_USER ? '' : status.userEmail;
  const geosegment = await readStoredValue<string>(COOKIE_NAME_FOR_GEOSEGMENT);
  return sendBackendRequest<object>({
    version: 'v3',
    path: ['products', pid],
    query: {
      fields: 'FULL',
      options: 'PROMOTIONS',
      userId: email || undefined,
      geosegment: geosegment || undefined,
    },
    token,
  });
}

/** Names under which the web shop uses this code. */
export { fetchEmiPlans as emiApi, fetchProductPromotions as promotionOfferApi };
