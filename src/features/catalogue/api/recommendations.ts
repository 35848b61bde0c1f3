import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import { getUnbxdApiKey, getUnbxdSiteKey } from '@/config/serviceKeys';
import { buildUrl, request } from '@/services/http';
import type { RecommendationsAnswer, RecommendationsRequest } from '../state/recommendations';

export function unbxdRecommendationApi(wish: RecommendationsRequest) {
  const { pageType, type, unbxdUserId: uid, productIdQuery, catlevel1Name } = wish;
  const { global, regional } = settings.recommendationHosts;
  const host = pageType === 'UBER_HOME' || pageType === 'CATEGORY' ? global : regional;
  const address = buildUrl(
    `https://${host}/v3.0/`,
    [getUnbxdApiKey(BUILD_CONCEPT), getUnbxdSiteKey(BUILD_CONCEPT), 'recommendation'],
    { pageType: pageType === 'UBER_HOME' ? type : pageType, catlevel1Name, uid },
  );
  return request<RecommendationsAnswer>(productIdQuery ? `${address}&${productIdQuery}` : address);
}
