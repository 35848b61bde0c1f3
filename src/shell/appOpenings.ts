import { AppState } from 'react-native';

/** Phones report the tap on a push message before they show the app, or up to this long after that. */
const MAX_PUSH_DELAY_MS = 5000;

/** Finds out which push messages have opened the app. Others are tapped while it is already open. */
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
     * Returns whether the push message that was just tapped has opened the app. After that, it returns false until the
     * app is opened again.
     */
    claimForPush() {
      if (isClaimed) return false;
      isClaimed = isInBackground || Date.now() - openedAt < MAX_PUSH_DELAY_MS;
      return isClaimed;
    },
  };
}
