import { loadCode } from '../loadCode';

/**
 * As on a phone, a tap belongs to what it began on, even where something else has appeared under the finger before it is
 * lifted. The same holds for a mouse's click. One that moves further than this is neither.
 */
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

export function watchTouches() {
  addEventListener('pointerdown', capturePointer, true);
  addEventListener('pointermove', releaseAfterMovement, true);
  void loadCode(() => import('./mouse'));
}

/** A browser's click is no touch, and would count all the same. */
export const isSecondTap = (_event: object, _pages: number) => false;
