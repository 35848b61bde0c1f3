import type { FilterRecord } from '@/features/search/state/filter';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { newGaEventTracker } from '@/services/reports';

export const reportFilter = (done: 'applied' | 'removed', filterName: string, value: string) =>
  void newGaEventTracker(
    { eventAction: `filter ${done} ${filterName}`, eventLabel: value, filterName, filterValue: value },
    'productFilter',
  );

/** Shows the listing that a choice makes, and reports the choice. */
export function applyFilter(filter: FilterRecord, ...choice: Parameters<typeof reportFilter>) {
  reportFilter(...choice);
  applyListingPath(formAsPath(filter));
}
