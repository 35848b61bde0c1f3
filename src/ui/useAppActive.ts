import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

function subscribeToAppState(onChange: () => void) {
  const listener = AppState.addEventListener('change', onChange);
  return () => listener.remove();
}

/**
 * Returns false while the app is in the background, but not while a system dialog covers it.
 *
 * Phones pause all videos in the background, and each component must start its video again. So the component must render
 * even if the shopper comes back within a moment. With a normal state, React would skip a change that is so short.
 */
export const useAppActive = () =>
  useSyncExternalStore(subscribeToAppState, () => AppState.currentState !== 'background');
