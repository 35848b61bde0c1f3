import { useEffect, useEffectEvent } from 'react';

/** Takes a message away after its time, unless it has gone or another has taken its place by then. */
export function useAutoDismiss(message: object | false | null, after: number, clear: () => void) {
  const onTime = useEffectEvent(clear);
  useEffect(() => {
    if (!message) return;
    const timer = setTimeout(() => onTime(), after);
    return () => clearTimeout(timer);
  }, [message, after]);
}
