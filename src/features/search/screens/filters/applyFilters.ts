import type { ListingFilters } from '@/features/search/state/filter';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { newGaEventTracker } from '@/services/reports';

type Change = 'applied' | 'removed';

export const reportFilterChange = (change: Change, filterName: string, value: string) =>
  void newGaEventTracker(
    { eventAction: `filter ${change} ${filterName}`, eventLabel: value, filterName, filterValue: value },
    'productFilter',
  );

/** Applies new filters to the listing, and reports to analytics which one the shopper has changed. */
export function applyFilters(filters: ListingFilters, change: Change, filterName: string, value: string) {
  reportFilterChange(change, filterName, value);
  applyListingPath(formAsPath(filters));
}
