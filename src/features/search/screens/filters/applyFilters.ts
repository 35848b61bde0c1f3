import type { ListingFilters } from '@/features/search/state/filter';
import { applyListingPath, buildListingPath } from '@/features/search/state/listingPath';
import { reportAnalyticsEvent } from '@/services/reports';

type Change = 'applied' | 'removed';

export const reportFilterChange = (change: Change, filterName: string, value: string) =>
  void reportAnalyticsEvent(
    { eventAction: `filter ${change} ${filterName}`, eventLabel: value, filterName, filterValue: value },
    'productFilter',
  );

/** Applies new filters to the listing. The other parameters tell analytics which filter the shopper has changed. */
export function applyFilters(
  filters: ListingFilters,
  reportedChange: Change,
  reportedFilter: string,
  reportedValue: string,
) {
  reportFilterChange(reportedChange, reportedFilter, reportedValue);
  applyListingPath(buildListingPath(filters));
}
