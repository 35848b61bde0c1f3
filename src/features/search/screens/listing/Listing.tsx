/** The products of a category or a search. */
import { useRoute } from '@react-navigation/native';
import { Provider, useSelector } from 'react-redux';
import { getUnbxdListingPageResponse } from '@/features/search/state/listing';
import { getRouterData } from '@/services/navigation/routerState';
import { usePageTrace } from '@/services/reports/usePageReports';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';
import { FilterBtn } from '../filters/FilterBtn';
import { EmptySearch } from '../searching/EmptySearch';
import { PLPList } from './PLPList';
import { useListing } from './useListing';

export default function Listing() {
  usePageTrace();
  return (
    <Provider store={useListing()}>
      <Products />
    </Provider>
  );
}

function Products() {
  const { key } = useRoute();
  const isHeld = useSelector((state: RootState) => getRouterData(state).screen === key);
  const { fetching, data } = useSelector(getUnbxdListingPageResponse);

  if (!isHeld || fetching) return <Spinner style={styles.loading} />;
  if (!data.response?.numberOfProducts) return <EmptySearch />;
  return (
    <>
      <PLPList />
      <FilterBtn />
    </>
  );
}

const styles = createStyles(() => ({ loading: { flex: 1 } }));
