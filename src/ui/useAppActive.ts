import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

function subscribeToAppState(onChange: () => void) {
  const listener = AppState.addEventListener('change', onChange);
  return () => listener.remove();
}

/**
 * Returns false while the app is in the background. A system dialog above the app doesn't count. Every change leads to
 * a render, even if the shopper is back within a moment: by then the phone has paused the videos, and they must
 * continue.
 */
export const useAppActive = () =>
  useSyncExternalStore(subscribeToAppState, () => AppState.currentState !== 'background');
