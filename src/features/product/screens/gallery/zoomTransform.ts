/** Calculates how a full-screen image follows the shopper's fingers. Positions are measured from the frame's centre. */

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** How much an image is enlarged, and where its centre is. */
export interface ZoomTransform extends Point {
  scale: number;
}

/** Scale and position at which the whole image is visible, as large as the frame allows. */
export const FITTED: ZoomTransform = { scale: 1, x: 0, y: 0 };
const MAX_SCALE = 4;
const DOUBLE_TAP_SCALE = 2.5;
/** If an image is already at its limit, it follows the fingers only a third of the way. */
const RESISTANCE = 3;

export const clamp = (min: number, value: number, max: number) => Math.min(max, Math.max(min, value));

/** Adds `change` to a position. If the position is already at its limit or beyond, adds only a third of the change. */
export function moveWithResistance(position: number, change: number, min: number, max: number) {
  const isBeyondLimit = change < 0 ? position <= min : position >= max;
  return position + (isBeyondLimit ? change / RESISTANCE : change);
}

/**
 * Scales the image by `factor`, and moves it so that the same part of the image stays between the two fingers. `from`
 * and `to` are the old and the new position of the point between the fingers.
 */
export function applyPinch(
  { scale, x, y }: ZoomTransform,
  factor: number,
  from: Point,
  to: Point,
): ZoomTransform {
  const isBeyondLimit = factor < 1 ? scale <= 1 : scale >= MAX_SCALE;
  const growth = isBeyondLimit ? factor ** (1 / RESISTANCE) : factor;
  // The distance from the fingers to the centre of the image grows with the image.
  return { scale: scale * growth, x: to.x + (x - from.x) * growth, y: to.y + (y - from.y) * growth };
}

/** Returns how far the image can move from the centre before a gap appears between its edge and the frame. */
const getMaxOffset = (scale: number, image: Size, frame: Size): Point => ({
  x: Math.max(0, (image.width * scale - frame.width) / 2),
  y: Math.max(0, (image.height * scale - frame.height) / 2),
});

/** Moves an enlarged image by the distance that a finger has moved. */
export function applyDrag(
  transform: ZoomTransform,
  distance: Point,
  image: Size,
  frame: Size,
): ZoomTransform {
  const maxOffset = getMaxOffset(transform.scale, image, frame);
  return {
    ...transform,
    x: moveWithResistance(transform.x, distance.x, -maxOffset.x, maxOffset.x),
    y: moveWithResistance(transform.y, distance.y, -maxOffset.y, maxOffset.y),
  };
}

/**
 * Corrects the scale and position of an image after a gesture. The image then has an allowed size, and no gap between
 * its edges and the frame.
 */
export function limitToFrame({ scale, x, y }: ZoomTransform, image: Size, frame: Size): ZoomTransform {
  const allowedScale = clamp(1, scale, MAX_SCALE);
  const maxOffset = getMaxOffset(allowedScale, image, frame);
  const resize = allowedScale / scale;
  return {
    scale: allowedScale,
    x: clamp(-maxOffset.x, x * resize, maxOffset.x),
    y: clamp(-maxOffset.y, y * resize, maxOffset.y),
  };
}

/** Enlarges the image around the tapped point, or shows the whole image again if it is already enlarged. */
export const toggleZoom = (transform: ZoomTransform, point: Point, image: Size, frame: Size) =>
  transform.scale > 1
    ? FITTED
    : limitToFrame(applyPinch(FITTED, DOUBLE_TAP_SCALE, point, point), image, frame);

/** Distance in points after which a slow swipe changes the page. */
const MIN_SWIPE_DISTANCE = 100;
/** Speed in points per millisecond. A faster swipe changes the page even if it is short. */
const MIN_FLICK_SPEED = 0.3;

/**
 * Returns how the page changes after a swipe: 1 for the next page, -1 for the previous one, 0 for none. `distance` and
 * `speed` are negative for swipes to the left.
 */
export function getPageChange(distance: number, speed: number) {
  const isFlick = Math.abs(speed) > MIN_FLICK_SPEED;
  const isSameDirection = distance * speed > 0;
  const isPageChanged = isFlick ? isSameDirection : Math.abs(distance) >= MIN_SWIPE_DISTANCE;
  return isPageChanged ? -Math.sign(distance) : 0;
}

/** Returns the largest size at which the whole image fits into the frame. */
export const fitIntoFrame = (image: Size, frame: Size): Size => {
  const scale = Math.min(frame.width / image.width, frame.height / image.height);
  return { width: image.width * scale, height: image.height * scale };
};
