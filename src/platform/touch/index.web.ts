import { importWithRetry } from '../importWithRetry';

/** Greatest movement of a tap or click, in pixels. A finger or mouse that moves further scrolls or drags. */
export const MAX_TAP_MOVEMENT = 16;

let releasePointer = () => {};
let startPosition = { x: 0, y: 0 };

function capturePointer({ target, pointerId, clientX: x, clientY: y }: PointerEvent) {
  if (!(target instanceof Element)) return;
  startPosition = { x, y };
  target.setPointerCapture(pointerId);
  releasePointer = () => target.hasPointerCapture(pointerId) && target.releasePointerCapture(pointerId);
}

function releaseAfterMovement({ clientX, clientY }: PointerEvent) {
  if (Math.hypot(clientX - startPosition.x, clientY - startPosition.y) > MAX_TAP_MOVEMENT) releasePointer();
}

/**
 * Makes a tap or click press the element on which it began, as on a phone, even if something else has appeared under
 * the finger since. Also loads the support for laptops.
 */
export function keepTouchesOnTarget() {
  addEventListener('pointerdown', capturePointer, true);
  addEventListener('pointermove', releaseAfterMovement, true);
  void importWithRetry(() => import('./mouse'));
}

/** Always returns false: in a browser, ignoring a touch doesn't prevent its click. */
export const isAccidentalSecondTap = (_event: object, _pages: number) => false;
