import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Easing, type GestureResponderEvent } from 'react-native';
import {
  between,
  doubleTapped,
  dragged,
  FITTING,
  type Place,
  type Point,
  pinched,
  pulled,
  type Size,
  settled,
  turnAfter,
} from './photoMotion';

/** In milliseconds and points. */
const GLIDE = 250;
const REST = 100;
const DOUBLE_TAP = 500;
const TAP_SLOP = 10;
const DOUBLE_TAP_SLOP = 40;

/** What is on show: a photograph in its place, and its page; between two of them while they turn. */
interface Sight extends Place {
  page: number;
}

/** The middle of the fingers, and how far apart they are. */
function gripOf({ nativeEvent }: GestureResponderEvent, middle: Point) {
  const { touches, timestamp: time } = nativeEvent;
  const [first = nativeEvent, second = first] = touches;
  return {
    fingers: touches.length,
    x: (first.pageX + second.pageX) / 2 - middle.x,
    y: (first.pageY + second.pageY) / 2 - middle.y,
    spread: Math.max(1, Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY)),
    time,
  };
}

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

const NOWHERE = { x: 0, y: 0 };
const NO_GRIP = { ...NOWHERE, fingers: 0, spread: 1, time: Number.NEGATIVE_INFINITY };

interface Props {
  index: number;
  count: number;
  frame: Size;
  /** As large as the photograph is when it just fits. None for a film, which can't be enlarged. */
  photoSize: () => Size | undefined;
  onTurn: (index: number) => void;
}

/**
 * Pages that turn by a swipe, with photographs that grow by a pinch or a double tap. All of it is decided here: a
 * list that scrolls by itself would take the fingers away from the photograph in it.
 */
export function usePhotoTouch({ index, count, frame, photoSize, onTurn }: Props) {
  const [shown] = useState(() => ({
    page: new Animated.Value(index),
    scale: new Animated.Value(1),
    x: new Animated.Value(0),
    y: new Animated.Value(0),
  }));
  const sight = useRef<Sight>({ ...FITTING, page: index });
  const hand = useRef({
    touchedAt: 0,
    middle: NOWHERE,
    start: NO_GRIP,
    grip: NO_GRIP,
    speed: NOWHERE,
    /** How far this touch has dragged the pages. */
    turned: 0,
    isTap: false,
    lastTap: NO_GRIP,
  });

  const parts = ['page', 'scale', 'x', 'y'] as const;
  function show(next: Sight) {
    sight.current = next;
    for (const part of parts) shown[part].setValue(next[part]);
  }
  const glide = (next: Sight) =>
    Animated.parallel(
      parts.map((part) =>
        Animated.timing(shown[part], {
          toValue: next[part],
          duration: GLIDE,
          easing: Easing.out(Easing.cubic),
          useNativeDriver: false,
        }),
      ),
      // A film has no use for the last three, which end at once there.
      { stopTogether: false },
    ).start();
  /** Whatever still moves stays where it is. */
  function hold() {
    for (const part of parts) {
      shown[part].stopAnimation((value) => {
        sight.current = { ...sight.current, [part]: value };
      });
    }
  }

  const turnTo = useEffectEvent((page: number) => {
    hold();
    // On the way from a distant page there would be nothing to see.
    show({ ...FITTING, page: between(page - 1, sight.current.page, page + 1) });
    glide({ ...FITTING, page });
  });
  useLayoutEffect(() => turnTo(index), [index]);

  function grasp(event: GestureResponderEvent) {
    hold();
    const { pageX, pageY, locationX, locationY } = event.nativeEvent;
    const middle = { x: pageX - locationX + frame.width / 2, y: pageY - locationY + frame.height / 2 };
    const grip = gripOf(event, middle);
    hand.current = { ...hand.current, middle, start: grip, grip, speed: NOWHERE, turned: 0, isTap: true };
  }

  function follow(event: GestureResponderEvent) {
    const { middle, start, grip: last, isTap } = hand.current;
    const grip = gripOf(event, middle);
    const by = { x: grip.x - last.x, y: grip.y - last.y };
    const time = Math.max(1, grip.time - last.time);
    hand.current.grip = grip;
    hand.current.isTap = isTap && grip.fingers < 2 && distance(start, grip) < TAP_SLOP;
    // The middle jumps when a finger comes or goes.
    if (grip.fingers !== last.fingers) return;
    hand.current.speed = { x: by.x / time, y: by.y / time };
    const { page, ...place } = sight.current;
    const photo = photoSize();
    if (photo && grip.fingers > 1) show({ page, ...pinched(place, grip.spread / last.spread, last, grip) });
    else if (photo && place.scale > 1) show({ page, ...dragged(place, by, photo, frame) });
    else {
      hand.current.turned += by.x;
      show({ ...place, page: pulled(page, -by.x / frame.width, 0, count - 1) });
    }
  }

  function letGo({ nativeEvent }: GestureResponderEvent) {
    const { grip, isTap, lastTap } = hand.current;
    const place = sight.current;
    // Fingers that rested before they let go throw nothing.
    const speed = nativeEvent.timestamp - grip.time < REST ? hand.current.speed : NOWHERE;
    const next = between(0, index + turnAfter(hand.current.turned, speed.x), count - 1);
    if (next !== index) return onTurn(next);
    const photo = photoSize();
    if (!photo) return glide({ ...FITTING, page: index });

    const isDoubleTap =
      isTap && grip.time - lastTap.time < DOUBLE_TAP && distance(grip, lastTap) < DOUBLE_TAP_SLOP;
    hand.current.lastTap = isTap && !isDoubleTap ? grip : NO_GRIP;
    if (isDoubleTap) return glide({ ...doubleTapped(place, grip, photo, frame), page: index });
    // A glide begins three times as fast as it is on the whole.
    const thrown = { ...place, x: place.x + (speed.x * GLIDE) / 3, y: place.y + (speed.y * GLIDE) / 3 };
    glide({ ...settled(thrown, photo, frame), page: index });
  }

  return {
    shown,
    touch: {
      onStartShouldSetResponder: () => true,
      // The buttons of a film get their taps; a swipe that begins on one turns the page.
      onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) => {
        hand.current.touchedAt = nativeEvent.pageX;
        return false;
      },
      onMoveShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) =>
        Math.abs(nativeEvent.pageX - hand.current.touchedAt) > TAP_SLOP,
      onResponderTerminationRequest: () => false,
      onResponderGrant: grasp,
      // Another finger has come.
      onResponderStart: follow,
      onResponderMove: follow,
      onResponderRelease: letGo,
      onResponderTerminate: letGo,
    },
  };
}
