import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Easing, type GestureResponderEvent } from 'react-native';
import {
  applyDrag,
  applyPinch,
  clamp,
  getPageStep,
  limitToFrame,
  moveWithResistance,
  type Point,
  type Size,
  toggleZoom,
  UNZOOMED,
  type ZoomTransform,
} from './zoomTransform';

const ANIMATION_MS = 250;
/** If the fingers rest for this time before they are lifted, the image stops. Otherwise, it glides on. */
const REST_MS = 100;
const DOUBLE_TAP_MS = 500;
/** Distance in points that a finger may move during a tap. */
const TAP_TOLERANCE = 10;
/** Largest distance in points between the two taps of a double tap. */
const DOUBLE_TAP_TOLERANCE = 40;

/** Current page, with the scale and position of its image. */
interface ZoomState extends ZoomTransform {
  /** Index of the page. During a swipe, it is a fraction: 1.5 is halfway between the second and the third page. */
  page: number;
}

/**
 * Returns the point between the two fingers, measured from the centre of the frame, and the distance between them. A
 * single finger counts as both fingers.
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
  currentIndex: number;
  pageCount: number;
  /** Size of the view that shows the image. */
  frameSize: Size;
  /** Returns the size at which the whole image is visible. Returns undefined for a video, which can't be enlarged. */
  getImageSize: () => Size | undefined;
  onPageChange: (index: number) => void;
}

/**
 * Handles all gestures of the full-screen view: a swipe changes the page, a pinch or double tap enlarges the image. A
 * `ScrollView` isn't used, because it would take over the touches that should move the image.
 */
export function useZoomGestures({ currentIndex, pageCount, frameSize, getImageSize, onPageChange }: Props) {
  const [animated] = useState(() => ({
    page: new Animated.Value(currentIndex),
    scale: new Animated.Value(1),
    x: new Animated.Value(0),
    y: new Animated.Value(0),
  }));
  /** The same values as numbers, because animated values can't be read directly. */
  const zoomState = useRef<ZoomState>({ ...UNZOOMED, page: currentIndex });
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
    zoomState.current = next;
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
        zoomState.current = { ...zoomState.current, [field]: value };
      });
    }
  }

  const animateToPage = useEffectEvent((page: number) => {
    stopAnimations();
    // Starts on the page beside the new page, because the pages further away aren't rendered and would look empty.
    moveTo({ ...UNZOOMED, page: clamp(page - 1, zoomState.current.page, page + 1) });
    animateTo({ ...UNZOOMED, page });
  });
  useLayoutEffect(() => animateToPage(currentIndex), [currentIndex]);

  function startGesture(event: GestureResponderEvent) {
    stopAnimations();
    const { pageX, pageY, locationX, locationY } = event.nativeEvent;
    const frameCenter = {
      x: pageX - locationX + frameSize.width / 2,
      y: pageY - locationY + frameSize.height / 2,
    };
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

    const movement = { x: touch.x - lastTouch.x, y: touch.y - lastTouch.y };
    const duration = Math.max(1, touch.time - lastTouch.time);
    gesture.current.speed = { x: movement.x / duration, y: movement.y / duration };
    const { page, ...transform } = zoomState.current;
    const imageSize = getImageSize();
    if (imageSize && touch.fingerCount > 1) {
      const growth = touch.fingerDistance / lastTouch.fingerDistance;
      moveTo({ page, ...applyPinch(transform, growth, lastTouch, touch) });
    } else if (imageSize && transform.scale > 1) {
      moveTo({ page, ...applyDrag(transform, movement, imageSize, frameSize) });
    } else {
      gesture.current.pageDistance += movement.x;
      moveTo({
        ...transform,
        page: moveWithResistance(page, -movement.x / frameSize.width, 0, pageCount - 1),
      });
    }
  }

  function endGesture({ nativeEvent }: GestureResponderEvent) {
    const { lastTouch, isTap, lastTap, pageDistance } = gesture.current;
    const transform = zoomState.current;
    const hasRested = nativeEvent.timestamp - lastTouch.time >= REST_MS;
    const speed = hasRested ? ORIGIN : gesture.current.speed;
    const nextPage = clamp(0, currentIndex + getPageStep(pageDistance, speed.x), pageCount - 1);
    if (nextPage !== currentIndex) return onPageChange(nextPage);
    const imageSize = getImageSize();
    if (!imageSize) return animateTo({ ...UNZOOMED, page: currentIndex });

    const isDoubleTap =
      isTap &&
      lastTouch.time - lastTap.time < DOUBLE_TAP_MS &&
      getDistance(lastTouch, lastTap) < DOUBLE_TAP_TOLERANCE;
    gesture.current.lastTap = isTap && !isDoubleTap ? lastTouch : NO_TOUCH;
    if (isDoubleTap)
      return animateTo({ ...toggleZoom(transform, lastTouch, imageSize, frameSize), page: currentIndex });
    // Lets the image glide on at the speed of the fingers. The distance is divided by 3, because the animation starts
    // at three times its average speed.
    const finalTransform = {
      ...transform,
      x: transform.x + (speed.x * ANIMATION_MS) / 3,
      y: transform.y + (speed.y * ANIMATION_MS) / 3,
    };
    animateTo({ ...limitToFrame(finalTransform, imageSize, frameSize), page: currentIndex });
  }

  return {
    animated,
    touchHandlers: {
      onStartShouldSetResponder: () => true,
      // Only notes where the touch begins. Returns false, so that the buttons of a video still receive taps.
      onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) => {
        gesture.current.startX = nativeEvent.pageX;
        return false;
      },
      // Takes over the touch when it becomes a swipe, even if it began on a button.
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
