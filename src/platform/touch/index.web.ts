import { importWithRetry } from '../importWithRetry';

/** Greatest movement of a tap or click, in pixels. A longer movement scrolls or drags. */
export const MAX_TAP_MOVEMENT = 16;

let releasePointer = () => {};
let startPosition = { x: 0, y: 0 };

/** Makes the browser send all further events of the touch to the element on which it began. */
function capturePointer({ target, pointerId, clientX: x, clientY: y }: PointerEvent) {
  if (!(target instanceof Element)) return;
  startPosition = { x, y };
  target.setPointerCapture(pointerId);
  releasePointer = () => target.hasPointerCapture(pointerId) && target.releasePointerCapture(pointerId);
}

function releasePointerAfterMovement({ clientX, clientY }: PointerEvent) {
  if (Math.hypot(clientX - startPosition.x, clientY - startPosition.y) > MAX_TAP_MOVEMENT) releasePointer();
}

/**
 * Makes touches work as on a phone: a tap presses the element on which it began, even if another element has appeared
 * there since. Also loads the code that handles mouse and keyboard.
 */
export function setUpInputOnWeb() {
  addEventListener('pointerdown', capturePointer, true);
  addEventListener('pointermove', releasePointerAfterMovement, true);
  void importWithRetry(() => import('./mouse'));
}

/** Always returns false, because ignoring a touch wouldn't help: a browser still sends the click that follows it. */
export const recordTouchAndCheckIfAccidental = (_event: object, _openPageCount: number) => false;
