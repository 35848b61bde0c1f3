import { AppState } from 'react-native';

/** Waits until the shopper brings the app to the front, or leaves it. */
export const becomes = (wanted: 'active' | 'background') =>
  new Promise<void>((resolve) => {
    const listener = AppState.addEventListener('change', (state) => {
      if (state !== wanted) return;
      listener.remove();
      resolve();
    });
  });
