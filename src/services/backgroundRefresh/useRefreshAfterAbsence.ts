/**
 * Refreshes the visible page in the background when the shopper returns to the app after an hour or more. Otherwise
 * they would see yesterday's prices, delivery dates and totals, because phones keep an app alive for days.
 *
 * How the files of this folder work together:
 * 1. The page on the screen passes a function to `useRefreshAfterAbsence`, which is called on the shopper's return.
 * 2. That function starts its requests with `refreshInBackground`. Its action has the flag `isBackgroundRefresh`, which
 *    tells the worker to keep the old data: if no response arrives, the worker throws the error instead of storing it.
 * 3. If the shopper starts something that would have to wait for the refresh, `cancelRefreshOn` cancels the refresh.
 * 4. `failedRequests` counts requests without a response, and cancelled refreshes. While this count grows, the pages
 *    refresh again, after longer and longer pauses.
 */
import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';
import { createChannel } from '../channel';
import { wait } from '../wait';
import { failedRequests } from './failedRequests';

export const LONG_ABSENCE_MS = 3_600_000;
/** Time until the pages may refresh again. It doubles each time. */
const FIRST_PAUSE_MS = 2000;
/** When the pause would be this long, the pages stop refreshing. */
const MAX_PAUSE_MS = 600_000;

/** Time of the shopper's last return after a long absence. Each change makes the pages refresh. */
const lastReturn = createChannel(0);

/**
 * Refreshes the pages, and repeats this as long as requests fail, because a phone may reconnect only after the shopper
 * has returned.
 */
async function refreshWhileRequestsFail() {
  const returnedAt = Date.now();
  let previousCount: number | undefined;
  for (let pause = FIRST_PAUSE_MS; pause < MAX_PAUSE_MS; pause *= 2) {
    // Read the count before the refresh starts, because a page may postpone its refresh immediately.
    const { count } = failedRequests;
    const isFirstRefresh = previousCount === undefined;
    const haveRequestsFailed = count !== previousCount;
    if (isFirstRefresh || haveRequestsFailed) lastReturn.set(returnedAt);
    previousCount = count;
    await wait(pause);
    const hasReturnedAgain = lastReturn.get() !== returnedAt;
    if (hasReturnedAgain) return;
  }
}

// A push message may have started the app in the background.
let leftAt = AppState.currentState === 'active' ? 0 : Date.now();
AppState.addEventListener('change', (state) => {
  // Phones may report several times that the app is in the background. An iPhone does so even while the app is
  // reopened.
  if (state !== 'active') leftAt ||= Date.now();
  else {
    if (leftAt && Date.now() - leftAt >= LONG_ABSENCE_MS) void refreshWhileRequestsFail();
    leftAt = 0;
  }
});

/**
 * Calls `refresh` when the shopper returns after a long absence, if the component's page is on top. A covered page
 * refreshes when the shopper next visits it.
 */
export function useRefreshAfterAbsence(refresh: () => void) {
  const page = use(NavigationContext);
  const refreshIfFocused = useEffectEvent(() => {
    if (page?.isFocused() !== false) refresh();
  });
  useEffect(() => lastReturn.subscribe(() => refreshIfFocused()), []);
}
