import { loadCode } from '../loadCode';

/**
 * As on a phone, a tap belongs to what it began on, even where something else has appeared under the finger before it is
 * lifted. The same holds for a mouse's click. One that moves further than this is neither.
 */
export const SLIP = 16;

let release = () => {};
let from = { x: 0, y: 0 };

function begin({ target, pointerId, clientX: x, clientY: y }: PointerEvent) {
  if (!(target instanceof Element)) return;
  from = { x, y };
  target.setPointerCapture(pointerId);
  release = () => target.hasPointerCapture(pointerId) && target.releasePointerCapture(pointerId);
}
function move({ clientX, clientY }: PointerEvent) {
  if (Math.hypot(clientX - from.x, clientY - from.y) > SLIP) release();
}

export function watchTouches() {
  addEventListener('pointerdown', begin, true);
  addEventListener('pointermove', move, true);
  void loadCode(() => import('./mouse'));
}

/** A browser's click is no touch, and would count all the same. */
export const isSecondTap = (_event: object, _pages: number) => false;
