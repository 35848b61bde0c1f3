import { useRoute } from '@react-navigation/native';
import { Provider, useSelector, useStore } from 'react-redux';
import { listingPage } from '@/features/search/state/listing';
import { getListingQuery, getListingRoute } from '@/services/navigation/routerState';
import { usePageLoadTrace } from '@/services/reports/usePageReports';
import { useSubmit } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { ScreenError } from '@/ui/views/ScreenError';
import { PendingFiltersProvider } from '../filters/PendingFilters';
import { SortAndFilterBar } from '../filters/SortAndFilterBar';
import { EmptySearch } from '../searching/EmptySearch';
import { ListingSkeleton } from './ListingSkeleton';
import { ProductGrid } from './ProductGrid';
import { loadCategory, useLoadListing } from './useLoadListing';

/** Product listing of a category or a search. */
export default function Listing() {
  usePageLoadTrace(useRoute().name);
  const { screenStore } = useLoadListing();
  // Each listing keeps its own state, so that it is unchanged when the shopper goes back to it from another listing.
  return (
    <Provider store={screenStore}>
      <PendingFiltersProvider>
        <ListingContent />
      </PendingFiltersProvider>
    </Provider>
  );
}

function ListingContent() {
  const { key } = useRoute();
  // Until `useLoadListing` has stored this listing, the state may still be that of the previous one.
  const isStateOfThisListing = useSelector((state: RootState) => getListingRoute(state).screen === key);
  const { fetching, data, error } = useSelector(listingPage.read);
  const { send } = useSubmit(listingPage);
  const { p: pageNumber = 0 } = useSelector(getListingQuery);
  const store = useStore<RootState>();
  const retry = () => {
    // The request for the category may have failed too.
    loadCategory(store);
    send({ p: pageNumber });
  };

  if (!isStateOfThisListing || fetching) return <ListingSkeleton />;
  const hasProducts = !!data.response?.numberOfProducts;
  if (!hasProducts) return error ? <ScreenError retry={retry} /> : <EmptySearch />;
  return (
    <>
      <ProductGrid />
      <SortAndFilterBar />
    </>
  );
}
