import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';

/**
 * Returns a handler for the load events of a web view, which calls `onLoad`. The first page may load behind the splash
 * screen, before `view` is set. `onLoad` can't control the page then, so it's called again as soon as `view` is set.
 */
export function useLoadHandler(view: RefObject<unknown>, onLoad: () => void) {
  const hasLoadedTooEarly = useRef(false);
  const repeatEarlyCall = useEffectEvent(() => {
    if (hasLoadedTooEarly.current) onLoad();
    hasLoadedTooEarly.current = false;
  });
  useEffect(() => repeatEarlyCall(), []);
  return () => {
    hasLoadedTooEarly.current = !view.current;
    onLoad();
  };
}
