import { useStore } from 'react-redux';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import type { RootState } from '@/shell/store/reducers';
import { departmentPagesOutdated } from '../state/departmentPages';
import { getHomePageState, setHomePageReloadFlag } from '../state/homePage';

/**
 * Loads the home page and the department pages again if the shopper has been away from the app for long, because their
 * offers may have ended.
 */
export function useRefreshContentAfterAbsence() {
  const { dispatch, getState } = useStore<RootState>();
  useRefreshAfterAbsence(() => {
    // If the home page has an error, it is loaded again anyway when the shopper opens it.
    if (!getHomePageState(getState()).error) dispatch(setHomePageReloadFlag(true));
    dispatch(departmentPagesOutdated());
  });
}
