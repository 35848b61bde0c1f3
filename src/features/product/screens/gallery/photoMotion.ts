/** How a photograph moves under the fingers: in points, from the middle of its frame. */

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** How much larger than when it just fits, and where its middle is. */
export interface Place extends Point {
  scale: number;
}

export const FITTING: Place = { scale: 1, x: 0, y: 0 };
const LARGEST = 4;
const DOUBLE_TAP = 2.5;
/** Behind a limit, everything follows the fingers only a third of the way. */
const RESISTANCE = 3;

export const between = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value));

export function pulled(at: number, by: number, least: number, most: number) {
  const isBehind = by < 0 ? at <= least : at >= most;
  return at + (isBehind ? by / RESISTANCE : by);
}

/** Grows about the point that the fingers hold, and goes where they take it. */
export function pinched({ scale, x, y }: Place, spread: number, from: Point, to: Point): Place {
  const isBehind = spread < 1 ? scale <= 1 : scale >= LARGEST;
  const growth = isBehind ? spread ** (1 / RESISTANCE) : spread;
  return { scale: scale * growth, x: to.x - (from.x - x) * growth, y: to.y - (from.y - y) * growth };
}

/** How far from the middle it may be: as far as it takes to see its edges. */
const reachOf = (scale: number, photo: Size, frame: Size): Point => ({
  x: Math.max(0, (photo.width * scale - frame.width) / 2),
  y: Math.max(0, (photo.height * scale - frame.height) / 2),
});

export function dragged(place: Place, by: Point, photo: Size, frame: Size): Place {
  const reach = reachOf(place.scale, photo, frame);
  return {
    ...place,
    x: pulled(place.x, by.x, -reach.x, reach.x),
    y: pulled(place.y, by.y, -reach.y, reach.y),
  };
}

/** Where it comes to rest. */
export function settled({ scale, x, y }: Place, photo: Size, frame: Size): Place {
  const allowed = between(1, scale, LARGEST);
  const reach = reachOf(allowed, photo, frame);
  const resize = allowed / scale;
  return {
    scale: allowed,
    x: between(-reach.x, x * resize, reach.x),
    y: between(-reach.y, y * resize, reach.y),
  };
}

/** Shows the tapped point from near by, or the whole photograph again. */
export const doubleTapped = (place: Place, point: Point, photo: Size, frame: Size) =>
  place.scale > 1 ? FITTING : settled(pinched(FITTING, DOUBLE_TAP, point, point), photo, frame);

const FAR = 100;
const FAST = 0.3;

/** By how many pages it goes on for fingers that let go so far from where they began, at so many points a millisecond. */
export function turnAfter(moved: number, speed: number) {
  const isTurned = Math.abs(speed) > FAST ? moved * speed > 0 : Math.abs(moved) >= FAR;
  return isTurned ? -Math.sign(moved) : 0;
}

/** The largest that shows all of a photograph. */
export const fitted = (photo: Size, frame: Size): Size => {
  const scale = Math.min(frame.width / photo.width, frame.height / photo.height);
  return { width: photo.width * scale, height: photo.height * scale };
};
