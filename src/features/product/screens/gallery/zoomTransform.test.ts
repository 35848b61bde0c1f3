import { applyDrag, applyPinch, FITTED, getPageChange, limitToFrame, toggleZoom } from './zoomTransform';

const frame = { width: 400, height: 600 };
const photo = { width: 400, height: 400 };
const middle = { x: 0, y: 0 };

test.each([
  ['returns to its normal size if it was made smaller', applyPinch(FITTED, 0.5, middle, middle), FITTED],
  [
    'is enlarged to four times its size at most',
    applyPinch(FITTED, 9, middle, middle),
    { scale: 4, x: 0, y: 0 },
  ],
  ['stays where it was dragged to', { scale: 2, x: 150, y: 50 }, { scale: 2, x: 150, y: 50 }],
  [
    'moves back if it was dragged beyond its edges',
    { scale: 2, x: -900, y: 900 },
    { scale: 2, x: -200, y: 100 },
  ],
  ['does not move while all of it is visible', applyDrag(FITTED, { x: 90, y: 90 }, photo, frame), FITTED],
])('after a gesture, an image %s', (_, transform, finalTransform) => {
  expect(limitToFrame(transform, photo, frame)).toEqual(finalTransform);
});

test('a pinch or double tap enlarges the image around the touched point', () => {
  const point = { x: 100, y: -50 };
  expect(applyPinch(FITTED, 2, point, point)).toEqual({ scale: 2, x: -100, y: 50 });
  const near = toggleZoom(FITTED, point, photo, frame);
  expect(near).toEqual({ scale: 2.5, x: -150, y: 75 });
  expect(toggleZoom(near, point, photo, frame)).toEqual(FITTED);
});

test.each([
  ['a long swipe to the left shows the next page', -100, 0, 1],
  ['a long swipe to the right shows the previous page', 100, 0, -1],
  ["a short, slow swipe doesn't change the page", -99, 0, 0],
  ['a short, quick swipe to the left shows the next page', -20, -1, 1],
  ["a long swipe that ends with a quick movement back doesn't change the page", -150, 1, 0],
])('%s', (_, distance, speed, pageChange) => {
  expect(getPageChange(distance, speed)).toBeCloseTo(pageChange);
});
