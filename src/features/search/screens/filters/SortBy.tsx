import { ScrollView } from 'react-native';
import { useSelector } from 'react-redux';
import { getFilterData } from '@/features/search/state/filter';
import { getChosenValues, setChosenValues } from '@/features/search/state/filterChoices';
import { applyListingPath, formAsPath } from '@/features/search/state/listingPath';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { newGaEventTracker } from '@/services/reports';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { ChoiceRow } from './ChoiceRow';
import { DialogHeader } from './DialogHeader';

/** Names of the sort orders in reports. An order that is missing here is reported as it is. */
const REPORTED_SORT_NAMES = new Map([
  ['recent-products', 'new arrivals'],
  ['price', 'price - low to high'],
  ['price-revers', 'price - high to low'],
  ['name', 'alphabetical'],
]);
/** The search service's default order. It isn't written to the listing's path. */
const DEFAULT_ORDER = 'relevance';
/** Time during which the shopper sees their choice before the dialog closes. */
const CLOSE_DELAY_MS = 150;

const HEADER = {
  row: 'sortBy_title_container',
  leave: 'sortBy_crossIcon_container',
  leaveIcon: 'sortBy_crossIcon',
  title: 'sortBy_title_text',
};

/** Dialog in which the shopper chooses the sort order of a listing. */
export function SortBy({ onClose }: { onClose: () => void }) {
  const filter = useSelector(getFilterData);
  const { algolia } = useSelector(getReactConfigStateSelector);
  const [currentOrder = DEFAULT_ORDER] = getChosenValues(filter, 'index');

  const selectSortBy = (index: string) => {
    setTimeout(onClose, CLOSE_DELAY_MS);
    const sortName = REPORTED_SORT_NAMES.get(index) ?? index;
    void newGaEventTracker({ eventAction: `sort applied ${sortName}`, sortName }, 'productSort');
    applyListingPath(formAsPath(setChosenValues(filter, 'index', index === DEFAULT_ORDER ? [] : [index])));
  };

  return (
    <FullScreenDialog testID="sortBy_main_container" label="Sort" onClose={onClose}>
      <DialogHeader ids={HEADER} title="Sort" icon="close" onLeave={onClose} />
      <ScrollView testID="sortBy_valueList">
        {algolia?.sortBy?.map(({ index, text }) => (
          <ChoiceRow
            key={index}
            testID={`sortBy_value_${index}`}
            labelTestID={`sortBy_value_${index}_item_text`}
            markTestID={`sortBy_value_${index}_item_radioBtn`}
            role="radio"
            label={text}
            isChosen={index === currentOrder}
            onPress={() => selectSortBy(index)}
          />
        ))}
      </ScrollView>
    </FullScreenDialog>
  );
}
