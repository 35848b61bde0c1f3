import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Easing, type GestureResponderEvent } from 'react-native';
import {
  applyDrag,
  applyPinch,
  clamp,
  FITTED,
  getPageChange,
  limitToFrame,
  moveWithResistance,
  type Point,
  type Size,
  toggleZoom,
  type ZoomTransform,
} from './zoomTransform';

const ANIMATION_MS = 250;
/** If the fingers don't move for this long before they are lifted, the image stops. Otherwise, it glides on. */
const REST_MS = 100;
const DOUBLE_TAP_MS = 500;
/** Distance in points that a finger may move during a tap. */
const TAP_TOLERANCE = 10;
/** Largest distance in points between the two taps of a double tap. */
const DOUBLE_TAP_TOLERANCE = 40;

/** Position and scale of the current image, and its page. */
interface ZoomState extends ZoomTransform {
  /** Index of the page. During a swipe, it is a fraction: 1.5 is halfway between the second and the third page. */
  page: number;
}

/**
 * Returns where the fingers touch the image: the point between them, measured from the centre of the frame, and their
 * distance from each other. With a single finger, `first` and `second` are the same.
 */
function measureTouch({ nativeEvent }: GestureResponderEvent, frameCenter: Point) {
  const { touches, timestamp: time } = nativeEvent;
  const [first = nativeEvent, second = first] = touches;
  return {
    fingerCount: touches.length,
    x: (first.pageX + second.pageX) / 2 - frameCenter.x,
    y: (first.pageY + second.pageY) / 2 - frameCenter.y,
    fingerDistance: Math.max(1, Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY)),
    time,
  };
}

const getDistance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

const ORIGIN = { x: 0, y: 0 };
const NO_TOUCH = { ...ORIGIN, fingerCount: 0, fingerDistance: 1, time: Number.NEGATIVE_INFINITY };

interface Props {
  index: number;
  count: number;
  frame: Size;
  /** Returns the size at which the whole image is visible. Returns undefined for a video, which can't be enlarged. */
  getImageSize: () => Size | undefined;
  onTurn: (index: number) => void;
}

/**
 * Handles all gestures of the full-screen view: a swipe changes the page, a pinch or double tap enlarges the image. A
 * `ScrollView` isn't used, because it would take over the touches that should move the image.
 */
export function useZoomGestures({ index, count, frame, getImageSize, onTurn }: Props) {
  const [animated] = useState(() => ({
    page: new Animated.Value(index),
    scale: new Animated.Value(1),
    x: new Animated.Value(0),
    y: new Animated.Value(0),
  }));
  const current = useRef<ZoomState>({ ...FITTED, page: index });
  const gesture = useRef({
    startX: 0,
    frameCenter: ORIGIN,
    firstTouch: NO_TOUCH,
    lastTouch: NO_TOUCH,
    speed: ORIGIN,
    /** Distance in points by which this gesture has moved the pages. */
    pageDistance: 0,
    isTap: false,
    lastTap: NO_TOUCH,
  });

  const fields = ['page', 'scale', 'x', 'y'] as const;
  function moveTo(next: ZoomState) {
    current.current = next;
    for (const field of fields) animated[field].setValue(next[field]);
  }
  const animateTo = (next: ZoomState) =>
    Animated.parallel(
      fields.map((field) =>
        Animated.timing(animated[field], {
          toValue: next[field],
          duration: ANIMATION_MS,
          easing: Easing.out(Easing.cubic),
          useNativeDriver: false,
        }),
      ),
      // On a video's page, no view uses the scale and position, so their animations end immediately. This must not stop
      // the animation of the page.
      { stopTogether: false },
    ).start();
  function stopAnimations() {
    for (const field of fields) {
      animated[field].stopAnimation((value) => {
        current.current = { ...current.current, [field]: value };
      });
    }
  }

  const animateToPage = useEffectEvent((page: number) => {
    stopAnimations();
    // Starts on the page beside the new page, because the pages further away aren't rendered and would look empty.
    moveTo({ ...FITTED, page: clamp(page - 1, current.current.page, page + 1) });
    animateTo({ ...FITTED, page });
  });
  useLayoutEffect(() => animateToPage(index), [index]);

  function startGesture(event: GestureResponderEvent) {
    stopAnimations();
    const { pageX, pageY, locationX, locationY } = event.nativeEvent;
    const frameCenter = { x: pageX - locationX + frame.width / 2, y: pageY - locationY + frame.height / 2 };
    const touch = measureTouch(event, frameCenter);
    gesture.current = {
      ...gesture.current,
      frameCenter,
      firstTouch: touch,
      lastTouch: touch,
      speed: ORIGIN,
      pageDistance: 0,
      isTap: true,
    };
  }

  function continueGesture(event: GestureResponderEvent) {
    const { frameCenter, firstTouch, lastTouch, isTap } = gesture.current;
    const touch = measureTouch(event, frameCenter);
    gesture.current.lastTouch = touch;
    gesture.current.isTap = isTap && touch.fingerCount < 2 && getDistance(firstTouch, touch) < TAP_TOLERANCE;
    // When a finger is added or lifted, the point between the fingers jumps. The image must not jump with it.
    if (touch.fingerCount !== lastTouch.fingerCount) return;

    const distance = { x: touch.x - lastTouch.x, y: touch.y - lastTouch.y };
    const duration = Math.max(1, touch.time - lastTouch.time);
    gesture.current.speed = { x: distance.x / duration, y: distance.y / duration };
    const { page, ...transform } = current.current;
    const image = getImageSize();
    if (image && touch.fingerCount > 1) {
      const factor = touch.fingerDistance / lastTouch.fingerDistance;
      moveTo({ page, ...applyPinch(transform, factor, lastTouch, touch) });
    } else if (image && transform.scale > 1) {
      moveTo({ page, ...applyDrag(transform, distance, image, frame) });
    } else {
      gesture.current.pageDistance += distance.x;
      moveTo({ ...transform, page: moveWithResistance(page, -distance.x / frame.width, 0, count - 1) });
    }
  }

  function endGesture({ nativeEvent }: GestureResponderEvent) {
    const { lastTouch, isTap, lastTap, pageDistance } = gesture.current;
    const transform = current.current;
    const hasRested = nativeEvent.timestamp - lastTouch.time >= REST_MS;
    const speed = hasRested ? ORIGIN : gesture.current.speed;
    const nextPage = clamp(0, index + getPageChange(pageDistance, speed.x), count - 1);
    if (nextPage !== index) return onTurn(nextPage);
    const image = getImageSize();
    if (!image) return animateTo({ ...FITTED, page: index });

    const isDoubleTap =
      isTap &&
      lastTouch.time - lastTap.time < DOUBLE_TAP_MS &&
      getDistance(lastTouch, lastTap) < DOUBLE_TAP_TOLERANCE;
    gesture.current.lastTap = isTap && !isDoubleTap ? lastTouch : NO_TOUCH;
    if (isDoubleTap) return animateTo({ ...toggleZoom(transform, lastTouch, image, frame), page: index });
    // Lets the image glide on at the speed of the fingers. The distance is divided by 3, because the animation starts
    // at three times its average speed.
    const continued = {
      ...transform,
      x: transform.x + (speed.x * ANIMATION_MS) / 3,
      y: transform.y + (speed.y * ANIMATION_MS) / 3,
    };
    animateTo({ ...limitToFrame(continued, image, frame), page: index });
  }

  return {
    animated,
    touchHandlers: {
      onStartShouldSetResponder: () => true,
      // A video's buttons receive taps, but a swipe that starts on a button changes the page.
      onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) => {
        gesture.current.startX = nativeEvent.pageX;
        return false;
      },
      onMoveShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) =>
        Math.abs(nativeEvent.pageX - gesture.current.startX) > TAP_TOLERANCE,
      onResponderTerminationRequest: () => false,
      onResponderGrant: startGesture,
      // Called when another finger touches the screen.
      onResponderStart: continueGesture,
      onResponderMove: continueGesture,
      onResponderRelease: endGesture,
      onResponderTerminate: endGesture,
    },
  };
}
