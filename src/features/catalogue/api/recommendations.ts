import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { buildUrl, request } from '@/services/http';
import type { RecommendationsRequest, RecommendationsResponse } from '../state/recommendations';

/** Fetches the recommendations for one page. The home page and the departments use another host than other pages. */
export function fetchRecommendations(query: RecommendationsRequest) {
  const { pageType, type, unbxdUserId: uid, productIdQuery, catlevel1Name } = query;
  const { global, regional } = settings.recommendationHosts;
  const isHomePage = pageType === 'UBER_HOME';
  const isHomeOrDepartment = isHomePage || pageType === 'CATEGORY';
  const url = buildUrl(
    `https://${isHomeOrDepartment ? global : regional}/v3.0/`,
    [getUnbxdApiKey(BUILD_CONCEPT), getUnbxdSiteKey(BUILD_CONCEPT), 'recommendation'],
    // The search service doesn't know "UBER_HOME". For the home page, `type` contains the name that it knows.
    { pageType: isHomePage ? type : pageType, catlevel1Name, uid },
  );
  return request<RecommendationsResponse>(productIdQuery ? `${url}&${productIdQuery}` : url);
}

/** Names under which the web shop uses this code. */
export { fetchRecommendations as unbxdRecommendationApi };
