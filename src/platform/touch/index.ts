import { type GestureResponderEvent, Platform } from 'react-native';

/** A phone leaves a touch to what it began on by itself. */
export const watchTouches = () => {};

/** From finger to finger, in milliseconds: nobody sees a new page and aims at something on it as soon as that. */
const LONGEST = 300;
/** In points. */
const FURTHEST = 40;

let last = { x: 0, y: 0, time: 0, pages: 0 };

/**
 * For a view around what can be pressed. Android lets the second of two quick taps through to the page that the first has
 * opened, where nobody means what lies at the same place. An iPhone takes no touch while a page slides in.
 */
export const withoutSecondTaps = (pageCount: () => number) =>
  Platform.OS === 'android' && {
    onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
      const { pageX: x, pageY: y, timestamp: time } = nativeEvent;
      const first = last;
      last = { x, y, time, pages: pageCount() };
      const isNear = Math.hypot(x - first.x, y - first.y) < FURTHEST;
      return last.pages > first.pages && isNear && time - first.time < LONGEST;
    },
  };
