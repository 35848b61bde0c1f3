/**
 * Calculates how a full-screen image follows the shopper's fingers. The frame is the part of the screen that shows the
 * image. Positions are measured from its centre.
 */

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** Scale of an image, and the position of its centre. */
export interface ZoomTransform extends Point {
  scale: number;
}

/** The whole image is visible, as large as the frame allows. */
export const UNZOOMED: ZoomTransform = { scale: 1, x: 0, y: 0 };
const MAX_SCALE = 4;
const DOUBLE_TAP_SCALE = 2.5;
/** An image that is already at its limit follows the fingers only a third of the way. */
const RESISTANCE = 3;

export const clamp = (min: number, value: number, max: number) => Math.min(max, Math.max(min, value));

/** Adds `change` to a position, but only a third of it if the position is already at its limit or beyond. */
export function moveWithResistance(position: number, change: number, min: number, max: number) {
  const isBeyondLimit = change < 0 ? position <= min : position >= max;
  return position + (isBeyondLimit ? change / RESISTANCE : change);
}

/**
 * Enlarges or shrinks the image by `factor` when two fingers move apart or together. The part of the image between the
 * fingers follows them: `oldCenter` and `newCenter` are the point between the fingers before and after the movement.
 */
export function applyPinch(
  { scale, x, y }: ZoomTransform,
  factor: number,
  oldCenter: Point,
  newCenter: Point,
): ZoomTransform {
  const isBeyondLimit = factor < 1 ? scale <= 1 : scale >= MAX_SCALE;
  const growth = isBeyondLimit ? factor ** (1 / RESISTANCE) : factor;
  return {
    scale: scale * growth,
    x: newCenter.x + (x - oldCenter.x) * growth,
    y: newCenter.y + (y - oldCenter.y) * growth,
  };
}

/** Returns how far the image can move from the centre before a gap appears between its edge and the frame. */
const getMaxOffset = (scale: number, imageSize: Size, frameSize: Size): Point => ({
  x: Math.max(0, (imageSize.width * scale - frameSize.width) / 2),
  y: Math.max(0, (imageSize.height * scale - frameSize.height) / 2),
});

/** Moves an enlarged image with the finger. When the image has reached its edge, it follows only a third of the way. */
export function applyDrag(
  transform: ZoomTransform,
  movement: Point,
  imageSize: Size,
  frameSize: Size,
): ZoomTransform {
  const maxOffset = getMaxOffset(transform.scale, imageSize, frameSize);
  return {
    ...transform,
    x: moveWithResistance(transform.x, movement.x, -maxOffset.x, maxOffset.x),
    y: moveWithResistance(transform.y, movement.y, -maxOffset.y, maxOffset.y),
  };
}

/**
 * Corrects an image after a gesture that has moved it too far or scaled it too much. Then there is no gap between the
 * image and the edges of the frame.
 */
export function limitToFrame(
  { scale, x, y }: ZoomTransform,
  imageSize: Size,
  frameSize: Size,
): ZoomTransform {
  const allowedScale = clamp(1, scale, MAX_SCALE);
  const maxOffset = getMaxOffset(allowedScale, imageSize, frameSize);
  const correction = allowedScale / scale;
  return {
    scale: allowedScale,
    x: clamp(-maxOffset.x, x * correction, maxOffset.x),
    y: clamp(-maxOffset.y, y * correction, maxOffset.y),
  };
}

/** Enlarges the image around the tapped point, or shows the whole image again if it is already enlarged. */
export const toggleZoom = (transform: ZoomTransform, tappedPoint: Point, imageSize: Size, frameSize: Size) =>
  transform.scale > 1
    ? UNZOOMED
    : limitToFrame(applyPinch(UNZOOMED, DOUBLE_TAP_SCALE, tappedPoint, tappedPoint), imageSize, frameSize);

/** Distance in points after which a slow swipe changes the page. */
const MIN_SWIPE_DISTANCE = 100;
/** Speed in points per millisecond. A faster swipe changes the page even if it is short. */
const MIN_FLICK_SPEED = 0.3;

/**
 * Returns 1 if a swipe leads to the next page, -1 if it leads to the previous page, and 0 if the page stays the same.
 * For swipes to the left, `distance` and `speed` are negative.
 */
export function getPageStep(distance: number, speed: number) {
  const isFlick = Math.abs(speed) > MIN_FLICK_SPEED;
  const isSameDirection = distance * speed > 0;
  const isPageChanged = isFlick ? isSameDirection : Math.abs(distance) >= MIN_SWIPE_DISTANCE;
  return isPageChanged ? -Math.sign(distance) : 0;
}

/** Returns the largest size at which the whole image fits into the frame. */
export const fitIntoFrame = (imageSize: Size, frameSize: Size): Size => {
  const scale = Math.min(frameSize.width / imageSize.width, frameSize.height / imageSize.height);
  return { width: imageSize.width * scale, height: imageSize.height * scale };
};
