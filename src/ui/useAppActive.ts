import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

function listen(tell: () => void) {
  const listener = AppState.addEventListener('change', tell);
  return () => listener.remove();
}

/**
 * False while the shopper has put the app away; a moment behind a system dialog does not count. Unlike a state, it also
 * changes when they are back before React could draw: the phone has stopped films by then.
 */
export const useAppActive = () => useSyncExternalStore(listen, () => AppState.currentState !== 'background');
