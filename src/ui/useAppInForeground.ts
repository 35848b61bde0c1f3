import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

function subscribeToAppState(onChange: () => void) {
  const listener = AppState.addEventListener('change', onChange);
  return () => listener.remove();
}

/**
 * Returns whether the app is in the foreground. This is also true while a system dialog covers the app.
 *
 * A component with a video must start it again when the shopper returns, because phones pause all videos in the
 * background. So the component must render even after the shortest absence, for which `useState` would skip the render.
 */
export const useAppInForeground = () =>
  useSyncExternalStore(subscribeToAppState, () => AppState.currentState !== 'background');
