import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getListingPageResponse, isListingOutdated } from '@/features/search/state/listing';
import { createStyles } from '@/ui/theme';
import { SelectedFilters } from '../filters/SelectedFilters';
import { SubCategories } from './SubCategories';

/** Content above the products. It scrolls with them. */
export function ListingHeader() {
  const { response } = useSelector(getListingPageResponse).data;
  const isOutdated = useSelector(isListingOutdated);
  const count = isOutdated ? '…' : (response?.numberOfProducts ?? 0);
  return (
    <View testID="plp_root_container">
      <SubCategories />
      <SelectedFilters />
      <Text style={styles.count} testID="plp_nbhits">{`${count} Products`}</Text>
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  count: {
    padding: 16,
    ...texts.secondary,
  },
}));

/** Names under which the web shop uses this code. */
export { ListingHeader as PlpHeaderSection };
