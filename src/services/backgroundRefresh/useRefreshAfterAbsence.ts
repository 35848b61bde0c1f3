/**
 * Refreshes the visible page in the background when the shopper returns to the app after an hour or more. Otherwise
 * they would see yesterday's prices, delivery dates and totals, because phones keep an app alive for days.
 *
 * How the files of this folder work together:
 * 1. Each page passes a function to `useRefreshAfterAbsence`. On the shopper's return, the visible page's function runs.
 * 2. This function sends its requests with `refreshInBackground`, so that the page shows the old data until a response
 *    arrives.
 * 3. If the shopper starts something that would have to wait for the refresh, `cancelRefreshOn` cancels the refresh.
 * 4. `missedUpdates` counts failed requests and cancelled refreshes. While this count grows, the page refreshes again,
 *    after longer and longer pauses.
 */
import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';
import { createObservable } from '../observable';
import { wait } from '../wait';
import { missedUpdates } from './missedUpdates';

export const LONG_ABSENCE_MS = 3_600_000;
/** Pause after the first refresh. Each following pause is twice as long. */
const FIRST_PAUSE_MS = 2000;
/** After the first refresh, the page may refresh again until the next pause would be this long. */
const MAX_PAUSE_MS = 600_000;

/**
 * Makes the visible page refresh whenever `set` is called, even with the same value. The value is the time at which the
 * shopper has returned.
 */
const pageRefresh = createObservable(0);

/**
 * Refreshes the visible page, and again later if requests have failed, because a phone may reconnect only some time
 * after the shopper has returned.
 */
async function refreshWhileRequestsFail() {
  const returnedAt = Date.now();
  const refreshVisiblePage = () => pageRefresh.set(returnedAt);
  let mustRefresh = true;
  for (let pause = FIRST_PAUSE_MS; pause < MAX_PAUSE_MS; pause *= 2) {
    // Read the count before the refresh, because the page may postpone the refresh and so increase it immediately.
    const missedBefore = missedUpdates.count;
    if (mustRefresh) refreshVisiblePage();
    await wait(pause);
    const hasReturnedAgain = pageRefresh.get() !== returnedAt;
    if (hasReturnedAgain) return;
    mustRefresh = missedUpdates.count !== missedBefore;
  }
}

// If a push message has started the app in the background, the absence begins now.
let leftAt = AppState.currentState === 'active' ? 0 : Date.now();
AppState.addEventListener('change', (state) => {
  // Only the first report counts, because phones may report several times that the app is in the background. An iPhone
  // does so even while the shopper reopens the app.
  if (state !== 'active') leftAt ||= Date.now();
  else {
    if (leftAt && Date.now() - leftAt >= LONG_ABSENCE_MS) void refreshWhileRequestsFail();
    leftAt = 0;
  }
});

/**
 * Calls `refresh` when the shopper returns to the app after a long absence, but only on the visible page. Pages below
 * it reload their data when the shopper goes back to them.
 */
export function useRefreshAfterAbsence(refresh: () => void) {
  const page = use(NavigationContext);
  const refreshIfFocused = useEffectEvent(() => {
    if (page?.isFocused() !== false) refresh();
  });
  useEffect(() => pageRefresh.subscribe(() => refreshIfFocused()), []);
}
