import { newGaEventTracker } from '@/services/reports';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import type { RecommendationItem } from '../state/recommendations';

/**
 * The search service learns which of its recommendations lead on. So do analytics, of a rail that they have a name for:
 * `eventAction`. `index` counts from 0.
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
