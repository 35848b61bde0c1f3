/** The products of a category or a search. */
import { useRoute } from '@react-navigation/native';
import { Provider, useDispatch, useSelector } from 'react-redux';
import {
  getUnbxdListingPageResponse,
  unbxdListingPage,
  unbxdListingPageInit,
} from '@/features/search/state/listing';
import { getQueryParamsFromRouterStateSelector, getRouterData } from '@/services/navigation/routerState';
import { usePageTrace } from '@/services/reports/usePageReports';
import type { RootState } from '@/shell/store/reducers';
import { ScreenFailure } from '@/ui/views/ScreenFailure';
import { FilterBtn } from '../filters/FilterBtn';
import { WaitingChoices } from '../filters/WaitingChoices';
import { EmptySearch } from '../searching/EmptySearch';
import { ListingLoader } from './ListingLoader';
import { PLPList } from './PLPList';
import { useListing } from './useListing';

export default function Listing() {
  usePageTrace();
  return (
    <Provider store={useListing()}>
      <WaitingChoices>
        <Products />
      </WaitingChoices>
    </Provider>
  );
}

function Products() {
  const dispatch = useDispatch();
  const { key } = useRoute();
  const isHeld = useSelector((state: RootState) => getRouterData(state).screen === key);
  const { fetching, data, error } = useSelector(getUnbxdListingPageResponse);
  const { p = 0 } = useSelector(getQueryParamsFromRouterStateSelector);
  const tryAgain = () => {
    dispatch(unbxdListingPageInit());
    dispatch(unbxdListingPage({ p }));
  };

  if (!isHeld || fetching) return <ListingLoader />;
  if (!data.response?.numberOfProducts) return error ? <ScreenFailure retry={tryAgain} /> : <EmptySearch />;
  return (
    <>
      <PLPList />
      <FilterBtn />
    </>
  );
}
