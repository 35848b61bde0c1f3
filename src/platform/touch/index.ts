import type { GestureResponderEvent } from 'react-native';

/** Does nothing, because a phone already sends all events of a touch to the view where it began. */
export const keepTouchesOnTarget = () => {};

/** Longest time between the two taps. After a longer time, the shopper may have seen the new page and tapped it. */
const MAX_INTERVAL_MS = 300;
/** Greatest distance between the two taps, in density-independent pixels. */
const MAX_DISTANCE = 40;

let lastTouch = { x: 0, y: 0, time: 0, pageCount: 0 };

/**
 * Returns true for the second of two quick taps at the same position if the first one has already opened a page. Ignore
 * such a tap, because it would press something on the new page. Call this function for every touch, with the number of
 * open pages.
 */
export function isAccidentalSecondTap({ nativeEvent }: GestureResponderEvent, pageCount: number) {
  const { pageX: x, pageY: y, timestamp: time } = nativeEvent;
  const previousTouch = lastTouch;
  lastTouch = { x, y, time, pageCount };
  const hasOpenedPage = pageCount > previousTouch.pageCount;
  const isNear = Math.hypot(x - previousTouch.x, y - previousTouch.y) < MAX_DISTANCE;
  return hasOpenedPage && isNear && time - previousTouch.time < MAX_INTERVAL_MS;
}
