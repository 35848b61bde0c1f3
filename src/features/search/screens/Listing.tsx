/** The products of a category or a search. */
import { useRoute } from '@react-navigation/native';
import { Provider, useSelector } from 'react-redux';
import { getRouterData } from '@/app/navigation/routerState';
import type { RootState } from '@/app/store/reducers';
import { usePageTrace } from '@/features/home/screens/usePageReports';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';
import { getUnbxdListingPageResponse } from '../state/listing';
import { EmptySearch } from './EmptySearch';
import { FilterBtn } from './FilterBtn';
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
