import { applyDrag, applyPinch, getPageStep, limitToFrame, toggleZoom, UNZOOMED } from './zoomTransform';

const frameSize = { width: 400, height: 600 };
const imageSize = { width: 400, height: 400 };
const middle = { x: 0, y: 0 };

test.each([
  [
    'returns to its normal size if the shopper has made it smaller',
    applyPinch(UNZOOMED, 0.5, middle, middle),
    UNZOOMED,
  ],
  [
    'is enlarged to four times its size at most',
    applyPinch(UNZOOMED, 9, middle, middle),
    { scale: 4, x: 0, y: 0 },
  ],
  ['stays where the shopper has dragged it', { scale: 2, x: 150, y: 50 }, { scale: 2, x: 150, y: 50 }],
  [
    'moves back if the shopper has dragged it too far',
    { scale: 2, x: -900, y: 900 },
    { scale: 2, x: -200, y: 100 },
  ],
  [
    "doesn't move if it isn't enlarged",
    applyDrag(UNZOOMED, { x: 90, y: 90 }, imageSize, frameSize),
    UNZOOMED,
  ],
])('after a gesture, an image %s', (_, transform, finalTransform) => {
  expect(limitToFrame(transform, imageSize, frameSize)).toEqual(finalTransform);
});

test('a pinch or double tap enlarges the image around the touched point', () => {
  const point = { x: 100, y: -50 };
  expect(applyPinch(UNZOOMED, 2, point, point)).toEqual({ scale: 2, x: -100, y: 50 });
  const near = toggleZoom(UNZOOMED, point, imageSize, frameSize);
  expect(near).toEqual({ scale: 2.5, x: -150, y: 75 });
  expect(toggleZoom(near, point, imageSize, frameSize)).toEqual(UNZOOMED);
});

test.each([
  ['a long swipe to the left shows the next page', -100, 0, 1],
  ['a long swipe to the right shows the previous page', 100, 0, -1],
  ["a short, slow swipe doesn't change the page", -99, 0, 0],
  ['a short, quick swipe to the left shows the next page', -20, -1, 1],
  ["a long swipe that ends with a quick movement back doesn't change the page", -150, 1, 0],
])('%s', (_, distance, speed, pageStep) => {
  expect(getPageStep(distance, speed)).toBeCloseTo(pageStep);
});
