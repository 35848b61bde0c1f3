import { AppState } from 'react-native';

/** Phones report the tap on a push message up to this long before or after they show the app. */
const MAX_PUSH_DELAY_MS = 5000;

/** Finds out whether a push message was tapped outside the app and has opened it, or while the app was already open. */
export function watchAppOpenings() {
  let isInBackground = AppState.currentState === 'background';
  let openedAt = Date.now();
  let isClaimed = false;
  AppState.addEventListener('change', (state) => {
    // An iPhone reports "inactive" while the list of notifications covers the app. The app is still open then.
    if (state === 'inactive') return;
    if (isInBackground) openedAt = Date.now();
    isInBackground = state === 'background';
    if (isInBackground) isClaimed = false;
  });
  return {
    /**
     * Returns whether the push message that was just tapped has opened the app. Only one message can open it each time.
     */
    claimForPush() {
      if (isClaimed) return false;
      isClaimed = isInBackground || Date.now() - openedAt < MAX_PUSH_DELAY_MS;
      return isClaimed;
    },
  };
}
