import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { useAppActive } from '@/ui/useAppActive';
import { departmentPagesOutdated } from '../state/departmentPages';
import { setHomePageReloadFlag } from '../state/homePage';

/** Whoever has been away for longer, in milliseconds, would find offers that have ended. */
const LONG_AWAY = 3_600_000;

/** After a long time away from the app, the pages that it keeps while it runs are asked for anew. */
export function useFreshPages() {
  const dispatch = useDispatch();
  const isAppActive = useAppActive();
  useEffect(() => {
    if (isAppActive) return;
    const left = Date.now();
    return () => {
      if (Date.now() - left < LONG_AWAY) return;
      dispatch(setHomePageReloadFlag(true));
      dispatch(departmentPagesOutdated());
    };
  }, [isAppActive, dispatch]);
}
