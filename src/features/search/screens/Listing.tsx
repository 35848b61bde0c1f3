/** The products of a category or a search. */
import { ActivityIndicator, View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePageReports } from '@/features/home/screens/usePageReports';
import { createStyles, theme } from '@/ui/theme';
import { getUnbxdListingPageResponse } from '../state/listing';
import { EmptySearch } from './EmptySearch';
import { FilterBtn } from './FilterBtn';
import { PLPList } from './PLPList';
import { useListing } from './useListing';

export default function Listing() {
  usePageReports();
  const isHeld = useListing();
  const { fetching, data } = useSelector(getUnbxdListingPageResponse);

  if (!isHeld || fetching) {
    return (
      <View style={styles.loading}>
        <ActivityIndicator size="large" color={theme.palette.primary.main} accessibilityLabel="Loading" />
      </View>
    );
  }
  if (!data.response?.numberOfProducts) return <EmptySearch />;
  return (
    <>
      <PLPList />
      <FilterBtn />
    </>
  );
}

const styles = createStyles(() => ({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
}));
