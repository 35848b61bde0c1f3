import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';

/**
 * Returns a handler for the load events of a web view, which calls `onLoad`. The first page may load behind the splash
 * screen, before `view` is set. `onLoad` can't control the page then, so it's called again as soon as `view` is set.
 */
export function useLoadHandler(view: RefObject<unknown>, onLoad: () => void) {
  const hasLoadedBeforeViewWasSet = useRef(false);
  const repeatCallNowThatViewIsSet = useEffectEvent(() => {
    if (hasLoadedBeforeViewWasSet.current) onLoad();
    hasLoadedBeforeViewWasSet.current = false;
  });
  useEffect(() => repeatCallNowThatViewIsSet(), []);
  return () => {
    hasLoadedBeforeViewWasSet.current = !view.current;
    onLoad();
  };
}
