import { useEffect, useEffectEvent } from 'react';

/** Calls `dismiss` after the delay, unless the message has disappeared or changed. A new message starts a new delay. */
export function useAutoDismiss(message: object | false | null, delayMs: number, dismiss: () => void) {
  const onTimeout = useEffectEvent(dismiss);
  useEffect(() => {
    if (!message) return;
    const timer = setTimeout(() => onTimeout(), delayMs);
    return () => clearTimeout(timer);
  }, [message, delayMs]);
}
