import { reportAnalyticsEvent } from '@/services/reports';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import type { RecommendationItem } from '../state/recommendations';

/**
 * Reports a tap on a product in a rail of recommendations to the search service. If you pass `reportedRailName`, also
 * reports the tap to analytics, under this name.
 */
export function reportRailClick(
  products: readonly RecommendationItem[],
  index: number,
  customerPK?: string,
  reportedRailName?: string,
) {
  if (reportedRailName) {
    const event = { eventCategory: 'Recommendations', eventAction: reportedRailName, eventLabel: index + 1 };
    void reportAnalyticsEvent(event, 'productPDPRailsClick');
  }
  const { unbxdId: pid, pageType = '', widgetId = '' } = products[index] ?? {};
  void triggerUnbxdEvent({
    action: 'click',
    customerPK,
    data: {
      pid,
      pr: index + 1,
      experience_pagetype: pageType.toUpperCase(),
      experience_widget: widgetId.toUpperCase(),
    },
  });
}
