import type { GestureResponderEvent } from 'react-native';

/** A phone leaves a touch to what it began on by itself. */
export const watchTouches = () => {};

/** From finger to finger, in milliseconds: nobody sees a new page and aims at something on it as soon as that. */
const MAX_INTERVAL_MS = 300;
/** In points. */
const MAX_DISTANCE = 40;

let lastTouch = { x: 0, y: 0, time: 0, pages: 0 };

/**
 * Whether this is the second of two quick touches at one place, and the first has opened a page: a phone lets it through to
 * whatever lies there by now. Hears of every touch, and how many pages there are.
 */
export function isSecondTap({ nativeEvent }: GestureResponderEvent, pages: number) {
  const { pageX: x, pageY: y, timestamp: time } = nativeEvent;
  const first = lastTouch;
  lastTouch = { x, y, time, pages };
  const isNear = Math.hypot(x - first.x, y - first.y) < MAX_DISTANCE;
  return pages > first.pages && isNear && time - first.time < MAX_INTERVAL_MS;
}
