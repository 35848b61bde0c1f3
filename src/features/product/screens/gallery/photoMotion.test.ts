import { doubleTapped, dragged, FITTING, pinched, settled, turnAfter } from './photoMotion';

const frame = { width: 400, height: 600 };
const photo = { width: 400, height: 400 };
const middle = { x: 0, y: 0 };

test.each([
  ['fits again after it was made smaller', pinched(FITTING, 0.5, middle, middle), FITTING],
  ['grows no more than four times', pinched(FITTING, 9, middle, middle), { scale: 4, x: 0, y: 0 }],
  ['stays where it is moved to', { scale: 2, x: 150, y: 50 }, { scale: 2, x: 150, y: 50 }],
  ['keeps its edges at those of the frame', { scale: 2, x: -900, y: 900 }, { scale: 2, x: -200, y: 100 }],
  ['does not move while it fits', dragged(FITTING, { x: 90, y: 90 }, photo, frame), FITTING],
])('a photograph %s', (_, place, rest) => {
  expect(settled(place, photo, frame)).toEqual(rest);
});

test('the point that is pinched or tapped twice stays under the fingers', () => {
  const point = { x: 100, y: -50 };
  expect(pinched(FITTING, 2, point, point)).toEqual({ scale: 2, x: -100, y: 50 });
  const near = doubleTapped(FITTING, point, photo, frame);
  expect(near).toEqual({ scale: 2.5, x: -150, y: 75 });
  expect(doubleTapped(near, point, photo, frame)).toEqual(FITTING);
});

test.each([
  ['a long way to the left', -100, 0, 1],
  ['a long way to the right', 100, 0, -1],
  ['not far enough', -99, 0, 0],
  ['a short way, quickly', -20, -1, 1],
  ['far, but quickly back', -150, 1, 0],
])('pages that were dragged %s', (_, moved, speed, pages) => {
  expect(turnAfter(moved, speed)).toBeCloseTo(pages);
});
