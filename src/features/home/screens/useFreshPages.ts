import { useStore } from 'react-redux';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import type { RootState } from '@/shell/store/reducers';
import { departmentPagesOutdated } from '../state/departmentPages';
import { setHomePageReloadFlag, uberHomePageResponse } from '../state/homePage';

/** The pages that the app keeps while it runs would show offers that have ended. */
export function useFreshPages() {
  const { dispatch, getState } = useStore<RootState>();
  useRefreshAfterAbsence(() => {
    // One that has failed is asked for once it is in sight.
    if (!uberHomePageResponse(getState()).error) dispatch(setHomePageReloadFlag(true));
    dispatch(departmentPagesOutdated());
  });
}
