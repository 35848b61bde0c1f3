import type { FilterRecord } from '@/features/search/state/filter';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { newGaEventTracker } from '@/services/reports';

export const reportFilter = (change: 'applied' | 'removed', filterName: string, value: string) =>
  void newGaEventTracker(
    { eventAction: `filter ${change} ${filterName}`, eventLabel: value, filterName, filterValue: value },
    'productFilter',
  );

/** Applies new filters to the listing, and reports the shopper's choice to analytics. */
export function applyFilter(filter: FilterRecord, ...choice: Parameters<typeof reportFilter>) {
  reportFilter(...choice);
  applyListingPath(formAsPath(filter));
}
