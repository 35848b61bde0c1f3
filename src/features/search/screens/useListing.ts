import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useSelector, useStore } from 'react-redux';
import { formatCategoryPath } from '@/app/commonUtils/searchResults';
import { getReactConfigStateSelector } from '@/app/configuration/configSelectors';
import { getRouterData, updateRouter } from '@/app/navigation/routerState';
import type { Routes } from '@/app/navigation/routes';
import type { RootState } from '@/app/store/reducers';
import { logMoengageEvent } from '@/features/analytics/api/marketing';
import { triggerUnbxdEvent } from '@/features/analytics/api/searchTracker';
import { getUserInfo } from '@/features/auth/state/user';
import { initFilter } from '../state/filter';
import {
  getUnbxdCategoryData,
  getUnbxdListingPageResponse,
  unbxdCategoryDataInit,
  unbxdCategoryDataStart,
  unbxdListingPage,
  unbxdListingPageInit,
} from '../state/listing';
import { parseListingPath, removeExcludedParams } from '../state/listingPath';

/**
 * Asks for what the route's path names: when the screen opens, when its path changes and at every return. All listings
 * share one place in the store. Whether this one still holds it tells whether its products stand or must come anew.
 */
export function useListing() {
  const { key, params } = useRoute<RouteProp<Routes>>();
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const { unbxd } = useSelector(getReactConfigStateSelector);
  const path = removeExcludedParams(params?.path ?? '', unbxd?.unbxd_excluded_facets);

  const reportCategory = (categoryId: string) => {
    const { customerPK } = getUserInfo(getState());
    const page = `categoryPath: ${formatCategoryPath(categoryId)}`;
    void triggerUnbxdEvent({ action: 'categoryPage', customerPK, data: { page, page_type: 'BOOLEAN' } });
    logMoengageEvent('EVENT_CATEGORY_CLICK', {
      mo_date: new Date().toISOString().slice(0, 10),
      mo_category_name: getUnbxdCategoryData(getState()).data.name ?? '',
      mo_category_type: categoryId,
    });
  };

  const load = useEffectEvent(() => {
    const { screen, asPath } = getRouterData(getState());
    const { data, fetchingMore } = getUnbxdListingPageResponse(getState());
    const isHeld = screen === key;
    const isSame = isHeld && asPath === path;
    if (isSame && fetchingMore) return;

    const query = parseListingPath(path);
    if (!isHeld || !data.response?.numberOfProducts) dispatch(unbxdListingPageInit());
    if (!isHeld && query.cid) {
      dispatch(unbxdCategoryDataInit());
      dispatch(unbxdCategoryDataStart({ categoryId: query.cid }));
    }
    if (!isSame) {
      dispatch(initFilter({ ...query, asPath: path }));
      dispatch(updateRouter({ asPath: path, query, screen: key }));
    }
    dispatch(unbxdListingPage({ p: (isSame && data.loadMorePage) || query.p }));
    if (query.cid) reportCategory(query.cid);
  });
  // Another path is another listing.
  useEffect(() => {
    if (isFocused) load();
  }, [isFocused, path]);

  return useSelector((state: RootState) => getRouterData(state).screen === key);
}
