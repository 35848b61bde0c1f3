import { newGaEventTracker } from '@/app/analytics';
import type { FilterRecord } from '../state/filter';
import { applyListingPath, formAsPath } from '../state/listingPath';

/** Shows the listing that a choice makes, and reports the choice. */
export function narrow(filter: FilterRecord, done: 'applied' | 'removed', filterName: string, value: string) {
  void newGaEventTracker(
    { eventAction: `filter ${done} ${filterName}`, eventLabel: value, filterName, filterValue: value },
    'productFilter',
  );
  applyListingPath(formAsPath(filter));
}
