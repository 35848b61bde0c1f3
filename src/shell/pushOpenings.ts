import { AppState } from 'react-native';

/** Some phones report the tap on a push message before it opens the app, others up to this time after the opening. */
const MAX_TAP_REPORT_DELAY_MS = 5000;

/** Finds out whether a push message has opened the app, or was tapped while the app was already open. */
export function createPushOpeningDetector() {
  let isInBackground = AppState.currentState === 'background';
  let openedAt = Date.now();
  /** Whether `claimPushOpening` has already returned true since the app was opened. */
  let isClaimed = false;
  AppState.addEventListener('change', (state) => {
    // An iPhone reports "inactive" while its notifications cover the app, but the app is still open then.
    if (state === 'inactive') return;
    if (isInBackground) openedAt = Date.now();
    isInBackground = state === 'background';
    if (isInBackground) isClaimed = false;
  });
  return {
    /**
     * Call this function when a push message was tapped. Returns true if this has opened the app. Only one message can
     * do so, so further calls return false until the app is opened again.
     */
    claimPushOpening() {
      if (isClaimed) return false;
      const isAboutToOpen = isInBackground;
      const wasJustOpened = Date.now() - openedAt < MAX_TAP_REPORT_DELAY_MS;
      isClaimed = isAboutToOpen || wasJustOpened;
      return isClaimed;
    },
  };
}
