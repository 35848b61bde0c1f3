/**
 * A browser takes a tap for one on whatever lies there when the finger leaves: what comes up in the middle of it would
 * swallow it.
 */
const waiting = new Set<() => void>();
let isTouched = false;
let ending: ReturnType<typeof setTimeout> | undefined;

/** The click follows the finger a little later, or not at all. */
const CLICK_TIME = 100;

function begin() {
  clearTimeout(ending);
  isTouched = true;
}
function end() {
  clearTimeout(ending);
  isTouched = false;
  for (const then of waiting) then();
  waiting.clear();
}
function lift() {
  ending = setTimeout(end, CLICK_TIME);
}
// The browser may also take the finger over, to scroll or for a menu.
const listeners = { pointerdown: begin, pointerup: lift, click: end, contextmenu: end, pointercancel: end };

/** From the start: a module is read only when it is first called, which may be in the middle of a tap. */
export function watchTouches() {
  for (const [type, listener] of Object.entries(listeners)) addEventListener(type, listener, true);
}

/** At once, unless a finger is down. Gives a way to forget it. */
export function betweenTouches(then: () => void) {
  if (!isTouched) return then();
  waiting.add(then);
  return () => {
    waiting.delete(then);
  };
}
