import type { GestureResponderEvent } from 'react-native';

/** Does nothing, because a phone already sends all events of a touch to the view where it began. */
export const setUpInputOnWeb = () => {};

/** A tap after this time isn't accidental, because the shopper may have seen the new page. */
const MAX_SECOND_TAP_DELAY_MS = 300;
/** Greatest distance between an accidental second tap and the first one, in density-independent pixels. */
const MAX_SECOND_TAP_DISTANCE = 40;

let lastTouch = { x: 0, y: 0, time: 0, openPageCount: 0 };

/**
 * Remembers the touch, and compares it with the previous one. Returns true if the shopper has tapped twice by accident,
 * and the first tap has already opened a page. Ignore the second tap then, because it would press something on the new
 * page. Call this function once for every touch.
 */
export function recordTouchAndCheckIfAccidental(
  { nativeEvent }: GestureResponderEvent,
  openPageCount: number,
) {
  const { pageX: x, pageY: y, timestamp: time } = nativeEvent;
  const previousTouch = lastTouch;
  lastTouch = { x, y, time, openPageCount };
  const hasOpenedPage = openPageCount > previousTouch.openPageCount;
  const isNear = Math.hypot(x - previousTouch.x, y - previousTouch.y) < MAX_SECOND_TAP_DISTANCE;
  return hasOpenedPage && isNear && time - previousTouch.time < MAX_SECOND_TAP_DELAY_MS;
}
