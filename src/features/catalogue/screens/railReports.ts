import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import type { RecommendationItem } from '../state/recommendations';

/** The search service learns which of its recommendations lead on. `index` counts from 0. */
export function reportRailClick(products: readonly RecommendationItem[], index: number, customerPK?: string) {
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
