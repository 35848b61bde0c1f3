import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';
import { createChannel } from '../channel';
import { failedRequests } from '../http';
import { wait } from '../wait';

/** Whoever has been away from the app for longer, in milliseconds, would find yesterday's prices and days. */
const LONG_AWAY = 3_600_000;
/** Before pages are told again, in milliseconds. Each pause is twice as long as the one before. */
const FIRST_PAUSE = 2000;
const LONGEST_PAUSE = 600_000;

/** When the shopper came back last. */
const lastReturn = createChannel(0);

/** A phone finds its line later than its shopper, and services may be down: pages ask again while requests come to nothing. */
async function tellPages() {
  const back = Date.now();
  let known = -1;
  for (let pause = FIRST_PAUSE; pause < LONGEST_PAUSE; pause *= 2) {
    const { count } = failedRequests;
    if (count !== known) lastReturn.set(back);
    known = count;
    await wait(pause);
    // They have been away once more.
    if (lastReturn.get() !== back) return;
  }
}

// A push may have started the app unseen.
let left = AppState.currentState === 'active' ? 0 : Date.now();
AppState.addEventListener('change', (state) => {
  // Phones may say several times that the app isn't in front, an iPhone once more just before it is.
  if (state !== 'active') left ||= Date.now();
  else {
    if (left && Date.now() - left >= LONG_AWAY) void tellPages();
    left = 0;
  }
});

/**
 * Asks anew for what the shopper sees when they come back to the app after a long time: on a page that another covers,
 * their next visit does.
 */
export function useRefreshAfterAbsence(ask: () => void) {
  const page = use(NavigationContext);
  const askAnew = useEffectEvent(() => {
    if (page?.isFocused() !== false) ask();
  });
  useEffect(() => lastReturn.subscribe(() => askAnew()), []);
}
