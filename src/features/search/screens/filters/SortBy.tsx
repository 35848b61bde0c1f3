import { ScrollView } from 'react-native';
import { useSelector } from 'react-redux';
import { getFilterData } from '@/features/search/state/filter';
import { getChosenValues, setChosenValues } from '@/features/search/state/filterChoices';
import { applyListingPath, buildListingPath } from '@/features/search/state/listingPath';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { reportAnalyticsEvent } from '@/services/reports';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { ChoiceRow } from './ChoiceRow';
import { DialogHeader } from './DialogHeader';

/** Names under which sort orders are reported. An order that is missing here is reported as it is. */
const REPORTED_SORT_NAMES = new Map([
  ['recent-products', 'new arrivals'],
  ['price', 'price - low to high'],
  ['price-revers', 'price - high to low'],
  ['name', 'alphabetical'],
]);
/** Sort order of a listing whose path doesn't contain one. */
const DEFAULT_ORDER = 'relevance';
const CLOSE_DELAY_MS = 150;

const HEADER_TEST_IDS = {
  row: 'sortBy_title_container',
  leave: 'sortBy_crossIcon_container',
  leaveIcon: 'sortBy_crossIcon',
  title: 'sortBy_title_text',
};

/** Dialog in which the shopper chooses the sort order of a listing. */
export function SortBy({ onClose }: { onClose: () => void }) {
  const filters = useSelector(getFilterData);
  const { algolia: searchConfig } = useSelector(getConfiguration);
  const [currentOrder = DEFAULT_ORDER] = getChosenValues(filters, 'index');

  const selectSortBy = (order: string) => {
    // Show the new choice for a moment before the dialog closes.
    setTimeout(onClose, CLOSE_DELAY_MS);
    const sortName = REPORTED_SORT_NAMES.get(order) ?? order;
    void reportAnalyticsEvent({ eventAction: `sort applied ${sortName}`, sortName }, 'productSort');
    // The path stores the sort order like a facet, under the name "index".
    applyListingPath(
      buildListingPath(setChosenValues(filters, 'index', order === DEFAULT_ORDER ? [] : [order])),
    );
  };

  return (
    <FullScreenDialog testID="sortBy_main_container" label="Sort" onClose={onClose}>
      <DialogHeader ids={HEADER_TEST_IDS} title="Sort" icon="close" onLeave={onClose} />
      <ScrollView testID="sortBy_valueList">
        {searchConfig?.sortBy?.map(({ index: order, text }) => (
          <ChoiceRow
            key={order}
            testID={`sortBy_value_${order}`}
            labelTestID={`sortBy_value_${order}_item_text`}
            markTestID={`sortBy_value_${order}_item_radioBtn`}
            role="radio"
            label={text}
            isChosen={order === currentOrder}
            onPress={() => selectSortBy(order)}
          />
        ))}
      </ScrollView>
    </FullScreenDialog>
  );
}
