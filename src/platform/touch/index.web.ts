/**
 * As on a phone, a touch belongs to what it began on, though something else comes to lie there before the finger
 * leaves. Whoever moves on before that has thought better of it.
 */
const SLIP = 16;

export function watchTouches() {
  let release = () => {};
  let from = { x: 0, y: 0 };
  addEventListener(
    'pointerdown',
    ({ target, pointerId, clientX: x, clientY: y }) => {
      if (!(target instanceof Element)) return;
      from = { x, y };
      target.setPointerCapture(pointerId);
      release = () => target.hasPointerCapture(pointerId) && target.releasePointerCapture(pointerId);
    },
    true,
  );
  addEventListener(
    'pointermove',
    ({ clientX, clientY }) => {
      if (Math.hypot(clientX - from.x, clientY - from.y) > SLIP) release();
    },
    true,
  );
}
