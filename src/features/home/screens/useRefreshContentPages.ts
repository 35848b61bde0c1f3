import { useStore } from 'react-redux';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import type { RootState } from '@/shell/store/reducers';
import { departmentPagesOutdated } from '../state/departmentPages';
import { setHomePageReloadFlag, uberHomePageResponse } from '../state/homePage';

/** Loads the home page and the department pages again after a long absence, because their offers may have ended. */
export function useRefreshContentPages() {
  const { dispatch, getState } = useStore<RootState>();
  useRefreshAfterAbsence(() => {
    // After an error, the home page is loaded again anyway as soon as it is visible.
    if (!uberHomePageResponse(getState()).error) dispatch(setHomePageReloadFlag(true));
    dispatch(departmentPagesOutdated());
  });
}
