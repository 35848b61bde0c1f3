import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';

/** The first page may come behind the splash, before anybody can speak to it: its news is told again once they can. */
export function useEventAfterMount(view: RefObject<unknown>, tell: () => void) {
  const isMissed = useRef(false);
  const repeat = useEffectEvent(() => {
    if (isMissed.current) tell();
    isMissed.current = false;
  });
  useEffect(() => repeat(), []);
  return () => {
    isMissed.current = !view.current;
    tell();
  };
}
