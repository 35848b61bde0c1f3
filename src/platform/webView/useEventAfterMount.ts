import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';

/**
 * Returns a handler for the load events of a web view. The first page may load behind the splash screen, before `view`
 * has a value. `onEvent` can't control the page then, so it's called again once `view` is set.
 */
export function useEventAfterMount(view: RefObject<unknown>, onEvent: () => void) {
  const wasTooEarly = useRef(false);
  const repeatEvent = useEffectEvent(() => {
    if (wasTooEarly.current) onEvent();
    wasTooEarly.current = false;
  });
  useEffect(() => repeatEvent(), []);
  return () => {
    wasTooEarly.current = !view.current;
    onEvent();
  };
}
