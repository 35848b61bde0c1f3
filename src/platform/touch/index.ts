import type { GestureResponderEvent } from 'react-native';

/** Does nothing, because a phone already sends all events of a touch to the view where it began. */
export const keepTouchesOnTarget = () => {};

/** A later tap is meant for the new page: nobody can aim at something new within this time. */
const MAX_INTERVAL_MS = 300;
/** Taps further apart than this don't belong together. In density-independent pixels. */
const MAX_DISTANCE = 40;

let lastTouch = { x: 0, y: 0, time: 0, pageCount: 0 };

/**
 * Returns whether a touch is the second of two quick taps at the same position, and the first one has opened a page.
 * The second tap would press something on the new page. Call this for every touch, with the number of open pages.
 */
export function isAccidentalSecondTap({ nativeEvent }: GestureResponderEvent, pageCount: number) {
  const { pageX: x, pageY: y, timestamp: time } = nativeEvent;
  const previousTouch = lastTouch;
  lastTouch = { x, y, time, pageCount };
  const hasOpenedPage = pageCount > previousTouch.pageCount;
  const isNear = Math.hypot(x - previousTouch.x, y - previousTouch.y) < MAX_DISTANCE;
  return hasOpenedPage && isNear && time - previousTouch.time < MAX_INTERVAL_MS;
}
