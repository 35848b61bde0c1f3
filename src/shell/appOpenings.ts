import { AppState } from 'react-native';

/**
 * If a push message opens the app, some phones report the tap before they show the app. Others report it afterwards,
 * but within this time.
 */
const MAX_PUSH_DELAY_MS = 5000;

/** Finds out which push messages have opened the app. Other messages are tapped while the app is already open. */
export function watchAppOpenings() {
  let isInBackground = AppState.currentState === 'background';
  let openedAt = Date.now();
  /** Whether a push message is already known to have opened the app this time. */
  let isPushKnown = false;
  AppState.addEventListener('change', (state) => {
    // An iPhone reports "inactive" while the list of notifications covers the app. The app is still open then.
    if (state === 'inactive') return;
    if (isInBackground) openedAt = Date.now();
    isInBackground = state === 'background';
    if (isInBackground) isPushKnown = false;
  });
  return {
    /**
     * Returns true if the push message that was just tapped has opened the app. Only one message can do so. After that,
     * this function returns false until the app is opened again.
     */
    detectPushOpening() {
      if (isPushKnown) return false;
      isPushKnown = isInBackground || Date.now() - openedAt < MAX_PUSH_DELAY_MS;
      return isPushKnown;
    },
  };
}
