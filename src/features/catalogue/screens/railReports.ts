import { newGaEventTracker } from '@/services/reports';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import type { RecommendationItem } from '../state/recommendations';

/**
 * Reports a tap on a product in a rail of recommendations. `eventAction` is the rail's name in analytics. Without it,
 * only the search service gets a report.
 */
export function reportRailClick(
  products: readonly RecommendationItem[],
  index: number,
  customerPK?: string,
  eventAction?: string,
) {
  if (eventAction) {
    const event = { eventCategory: 'Recommendations', eventAction, eventLabel: index + 1 };
    void newGaEventTracker(event, 'productPDPRailsClick');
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
